import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useRef} from 'react'

import {useAskToDiscard} from './useAskToDiscard'

/**
 * For a form on a screen: asks before input is lost, whichever way the user leaves. Returns a function that closes the
 * screen after everything is saved. For a form in a modal or a sheet, use `useModalForm`.
 */
export function useLeaveScreen(
  hasInput: boolean,
  question: Parameters<typeof useAskToDiscard>[0] = 'Discard your entries?',
  isSaving = false,
) {
  const navigation = useNavigation()
  const ask = useAskToDiscard(question, isSaving)
  const isDone = useRef(false)

  usePreventRemove(hasInput, async ({data: {action}}) => {
    if (isDone.current || (await ask())) navigation.dispatch(action)
  })
  return () => {
    isDone.current = true
    if (navigation.isFocused()) return navigation.goBack()
    // The user has gone to another screen. This one closes when they come back: what they type here would be lost.
    const stop = navigation.addListener('focus', () => {
      stop()
      navigation.goBack()
    })
  }
}
