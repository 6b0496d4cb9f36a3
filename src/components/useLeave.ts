import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useRef} from 'react'

import {isFinal} from '@/utils/finalReset'

import {askToDiscard} from './askToDiscard'

const askToDiscardEntries = () => askToDiscard('Discard your entries?')

/**
 * The way out of a screen once all is done. Whoever leaves earlier, by whatever way, is asked first if there is input to
 * lose.
 */
export function useLeave(hasInput: boolean, ask: () => Promise<boolean> = askToDiscardEntries) {
  const navigation = useNavigation()
  const isDone = useRef(false)

  usePreventRemove(hasInput, async ({data: {action}}) => {
    if (isFinal(action) || isDone.current || (await ask())) navigation.dispatch(action)
  })
  return () => {
    isDone.current = true
    // The user may have gone elsewhere while the request was on its way.
    if (navigation.isFocused()) navigation.goBack()
  }
}
