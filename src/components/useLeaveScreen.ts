import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useEffect, useRef} from 'react'

import {dialogs} from '@/platform/dialogs'

import {askToDiscard} from './askToDiscard'

/**
 * For a screen with a form. Asks before input is lost, whichever way the user leaves. Returns how to leave once all is
 * saved. A form in a modal or a sheet takes `useFormExit`.
 */
export function useLeaveScreen(
  hasInput: boolean,
  question: Parameters<typeof askToDiscard>[0] = 'Discard your entries?',
  isSaving = false,
) {
  const navigation = useNavigation()
  const isDone = useRef(false)
  const isAsking = useRef(false)

  usePreventRemove(hasInput, async ({data: {action}}) => {
    isAsking.current = !isDone.current
    const mayLeave = isDone.current || (await askToDiscard(question, isSaving))
    isAsking.current = false
    if (mayLeave) navigation.dispatch(action)
  })
  useEffect(() => {
    // It has failed while the user was asked whether to wait: now there is something to read.
    if (!isSaving && isAsking.current) void dialogs.withdraw()
  }, [isSaving])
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
