import {useRef} from 'react'

import {dialogs} from '@/platform/dialogs'

import {askToDiscard} from './askToDiscard'

type Form = {
  close: () => void
  hasInput: boolean
  /** Asked before input is lost. */
  question: string
  isSaving: boolean
}

/**
 * For a form in a modal or a sheet. Asks before input is lost. The user may leave while it is being saved. A screen with
 * a form takes `useLeaveScreen`.
 */
export function useFormExit({close, hasInput, question, isSaving}: Form) {
  const isAsking = useRef(false)
  const hasLeft = useRef(false)

  /** Resolves to whether the user has left. */
  const leave = async () => {
    if (hasInput) {
      isAsking.current = true
      const mayLeave = await askToDiscard(question, isSaving)
      isAsking.current = false
      if (!mayLeave) return false
    }
    hasLeft.current = true
    close()
    return true
  }
  /**
   * Call it when saving has ended, well or not. Returns whether the form is still open. If the user has left it, it must
   * not close the next one, and can't show what has failed.
   */
  const settle = () => {
    // There is nothing left to wait for.
    if (isAsking.current) void dialogs.withdraw()
    const isOpen = !hasLeft.current
    hasLeft.current = false
    return isOpen
  }
  return {leave, settle}
}
