import {useNavigation, usePreventRemove} from '@react-navigation/native'
import {useRef} from 'react'

import {askToDiscard} from './askToDiscard'

/**
 * The way out of a screen once all is done. Whoever leaves earlier, by whatever way, is asked this question first if
 * there is input to lose.
 */
export function useLeave(hasInput: boolean, question = 'Discard your entries?') {
  const navigation = useNavigation()
  const isDone = useRef(false)

  usePreventRemove(hasInput, async ({data: {action}}) => {
    if (isDone.current || (await askToDiscard(question))) navigation.dispatch(action)
  })
  return () => {
    isDone.current = true
    // The user may have gone elsewhere while the request was on its way.
    if (navigation.isFocused()) navigation.goBack()
  }
}
