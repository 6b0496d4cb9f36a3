import {useRef, useState} from 'react'

import {trackChange} from '@/api/request/pendingChanges'
import {useAppDispatch} from '@/store/hooks'
import {dismissError} from '@/store/toast'

/**
 * Runs the task of a press, but never two at a time: a second press may come before the button is drawn again. Closes
 * the banner of the last failure first, because a success must not appear below it. A sign-out waits for the task, unless
 * it `savesNothing`.
 */
export function useOneAtATime({savesNothing = false} = {}) {
  const dispatch = useAppDispatch()
  const isBusy = useRef(false)
  const [isRunning, setIsRunning] = useState(false)

  /** Resolves to the result of the task, or to undefined if another task was still running. */
  async function run<Result>(task: () => Promise<Result>) {
    if (isBusy.current) return undefined
    isBusy.current = true
    setIsRunning(true)
    dispatch(dismissError())
    try {
      return await (savesNothing ? task() : trackChange(task()))
    } finally {
      setIsRunning(false)
      isBusy.current = false
    }
  }
  return {isRunning, run}
}
