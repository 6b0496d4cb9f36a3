import {type EventArg, type NavigationAction, NavigationContext} from '@react-navigation/native'
import {use, useEffect, useEffectEvent, useRef} from 'react'

/**
 * Closes a modal that is hidden behind another screen before its own screen is removed, for example by the home button.
 * `onBack` may first ask the user about the text typed in the modal. Then the app goes on to the chosen screen.
 */
export function useCloseBeforeLeaving(isWaiting: boolean, onBack?: () => void) {
  const navigation = use(NavigationContext)
  const interrupted = useRef<NavigationAction>(undefined)

  const interrupt = useEffectEvent((event: EventArg<'beforeRemove', true, {action: NavigationAction}>) => {
    // Without `onBack`, the modal can't be closed now. Then forget where the user wanted to go: going there later would
    // take the user away from something else.
    interrupted.current = onBack && event.data.action
    event.preventDefault()
    onBack?.()
  })

  useEffect(() => {
    if (!isWaiting || !navigation) return
    const stopListening = navigation.addListener('beforeRemove', event => interrupt(event))
    return () => {
      stopListening()
      // If the user has returned to the modal, stay there.
      if (interrupted.current && !navigation.isFocused()) navigation.dispatch(interrupted.current)
      interrupted.current = undefined
    }
  }, [isWaiting, navigation])
}
