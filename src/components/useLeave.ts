import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useRef} from 'react'

import {dialogs} from '@/platform/dialogs'

import {askToDiscard} from './askToDiscard'

/**
 * The way out of a screen once all is done. Whoever leaves earlier, by whatever way, is asked this question first if
 * there is input to lose. A function asks in its own words.
 */
export function useLeave(
  hasInput: boolean,
  question: string | (() => Promise<boolean>) = 'Discard your entries?',
  isSaving = false,
) {
  const ask = typeof question === 'string' ? () => askToDiscard(question, isSaving) : question
  const navigation = useNavigation()
  const isDone = useRef(false)
  const isAsking = useRef(false)

  usePreventRemove(hasInput, async ({data: {action}}) => {
    isAsking.current = !isDone.current
    const mayLeave = isDone.current || (await ask())
    isAsking.current = false
    if (mayLeave) navigation.dispatch(action)
  })
  return () => {
    isDone.current = true
    // All was saved while the user was asked. A late answer would close the screen below, too.
    if (isAsking.current) void dialogs.withdraw()
    if (navigation.isFocused()) return navigation.goBack()
    // The user has gone elsewhere meanwhile. What they'd type here when they come back would be lost without a question.
    const stop = navigation.addListener('focus', () => {
      stop()
      navigation.goBack()
    })
  }
}
