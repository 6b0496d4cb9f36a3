import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useEffect, useRef} from 'react'

import {dialogs} from '@/platform/dialogs'

import {askToDiscard} from './askToDiscard'

/**
 * For a form on a screen: asks before input is lost, whichever way the user leaves. Returns a function that closes the
 * screen after everything is saved. For a form in a modal or a sheet, use `useFormExit`.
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
    // Saving has failed while a dialog asks the user whether to wait. The dialog closes, so that they can read why.
    if (!isSaving && isAsking.current) void dialogs.withdraw()
  }, [isSaving])
  return () => {
    isDone.current = true
    // Everything was saved while a dialog asks whether to wait. A late answer would also close the screen below.
    if (isAsking.current) void dialogs.withdraw()
    if (navigation.isFocused()) return navigation.goBack()
    // The user has gone to another screen. This one closes when they come back: what they type here would be lost.
    const stop = navigation.addListener('focus', () => {
      stop()
      navigation.goBack()
    })
  }
}
