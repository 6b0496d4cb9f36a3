import {useEffect, useRef} from 'react'

import {dialogs} from '@/platform/dialogs'

import {askToDiscard} from './askToDiscard'

/**
 * Returns a function that asks before input is lost, as `askToDiscard` does. If saving ends meanwhile, or the form
 * closes, the question closes too, and counts as answered with "no".
 */
export function useAskToDiscard(question: Parameters<typeof askToDiscard>[0], isSaving: boolean) {
  const isAsking = useRef(false)
  useEffect(
    () => () => {
      if (isAsking.current) void dialogs.withdraw()
    },
    [isSaving],
  )
  return async () => {
    isAsking.current = true
    const mayLeave = await askToDiscard(question, isSaving)
    isAsking.current = false
    return mayLeave
  }
}
