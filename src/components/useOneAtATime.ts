import {useRef, useState} from 'react'

/** Runs what must not run twice at a time: a second press may come before the button is drawn anew. */
export function useOneAtATime() {
  const isBusy = useRef(false)
  const [isRunning, setIsRunning] = useState(false)

  async function run(task: () => Promise<unknown>) {
    if (isBusy.current) return
    isBusy.current = true
    setIsRunning(true)
    try {
      await task()
    } finally {
      setIsRunning(false)
      isBusy.current = false
    }
  }
  return {isRunning, run}
}
