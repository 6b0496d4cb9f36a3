import {useRef, useState} from 'react'

import {useAppDispatch} from '@/store/hooks'
import {dismissError} from '@/store/toast'

/**
 * Runs what a press asks for, and not twice at a time: a second press may come before the button is drawn anew. The
 * banner of the last failure goes: what succeeds now must not stand below it.
 */
export function useOneAtATime() {
  const dispatch = useAppDispatch()
  const isBusy = useRef(false)
  const [isRunning, setIsRunning] = useState(false)

  /** Resolves to what the task does, or to nothing if it had to be left out. */
  async function run<Result>(task: () => Promise<Result>) {
    if (isBusy.current) return undefined
    isBusy.current = true
    setIsRunning(true)
    dispatch(dismissError())
    try {
      return await task()
    } finally {
      setIsRunning(false)
      isBusy.current = false
    }
  }
  return {isRunning, run}
}
