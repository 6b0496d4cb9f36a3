import {useRef} from 'react'

import {useAskToDiscard} from './useAskToDiscard'
import {useOneAtATime} from './useOneAtATime'

type Form = {
  close: () => void
  hasInput: boolean
  /** The question to ask before input is lost. */
  question: string
}

/**
 * Saves a form in a modal or a sheet, and asks before input is lost. The user may leave while it is being saved. For a
 * form on a screen, use `useLeaveScreen`.
 */
export function useModalForm({close, hasInput, question}: Form) {
  const {isRunning: isSaving, run} = useOneAtATime()
  const ask = useAskToDiscard(question, isSaving)
  const hasLeft = useRef(false)

  /**
   * Runs `send`, but never two at a time. If it resolves to true, closes the form. `isOpen` tells whether the user has
   * left in the meantime: then `send` must show a failure elsewhere.
   */
  const save = (send: (isOpen: () => boolean) => Promise<boolean>) =>
    void run(async () => {
      hasLeft.current = false
      const isSaved = await send(() => !hasLeft.current)
      if (isSaved && !hasLeft.current) close()
    })

  /** Closes the form, unless the user wants to stay. Resolves to whether they have left. */
  const leave = async () => {
    if (hasInput && !(await ask())) return false
    hasLeft.current = true
    close()
    return true
  }
  return {save, leave, isSaving}
}
