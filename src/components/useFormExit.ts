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

/** The way out of a form that is no screen of its own. Nobody has to wait until it is saved. */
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
   * To be called when it is known what has become of the form. Tells whether it is still open: one that was left must
   * not close the next one, and can't say what has failed. The next opening counts anew.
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
