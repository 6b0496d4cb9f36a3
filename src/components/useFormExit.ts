import {useRef} from 'react'

import {useAskToDiscard} from './useAskToDiscard'

type Form = {
  close: () => void
  hasInput: boolean
  /** The question to ask before input is lost. */
  question: string
  isSaving: boolean
}

/**
 * For a form in a modal or a sheet: asks before input is lost. The user may leave while it is being saved. For a form
 * on a screen, use `useLeaveScreen`.
 */
export function useFormExit({close, hasInput, question, isSaving}: Form) {
  const ask = useAskToDiscard(question, isSaving)
  const hasLeft = useRef(false)

  /** Closes the form, unless the user wants to stay. Resolves to whether they have left. */
  const leave = async () => {
    if (hasInput && !(await ask())) return false
    hasLeft.current = isSaving
    close()
    return true
  }
  /**
   * Call this when saving has succeeded or failed. Returns whether the form is still open. If not, the caller must not
   * close the next form, and must show a failure elsewhere.
   */
  const settle = () => {
    const isOpen = !hasLeft.current
    hasLeft.current = false
    return isOpen
  }
  return {leave, settle}
}
