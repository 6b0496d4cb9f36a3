import {useRef, useState} from 'react'

/** Runs what must not run twice at a time: a second press may come before the button is drawn anew. */
export function useOneAtATime() {
  const isBusy = useRef(false)
  const [isRunning, setIsRunning] = useState(false)

  /** Resolves to what the task does, or to nothing if it had to be left out. */
  async function run<Result>(task: () => Promise<Result>) {
    if (isBusy.current) return undefined
    isBusy.current = true
    setIsRunning(true)
    try {
      return await task()
    } finally {
      setIsRunning(false)
      isBusy.current = false
    }
  }
  return {isRunning, run}
}
