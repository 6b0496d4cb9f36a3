import {type EventArg, type NavigationAction, NavigationContext} from '@react-navigation/native'
import {use, useEffect, useEffectEvent, useRef} from 'react'

/**
 * For a modal that waits because another screen is shown. When its own screen is about to go, as by the home button, the
 * modal is closed first: that may ask the user about what was typed in it. After that the user gets to where they wanted.
 */
export function useCloseBeforeLeaving(isWaiting: boolean, onBack?: () => void) {
  const navigation = use(NavigationContext)
  const interrupted = useRef<NavigationAction>(undefined)

  const interrupt = useEffectEvent((event: EventArg<'beforeRemove', true, {action: NavigationAction}>) => {
    // While it can't be closed, nobody waits for this: later, it would take the user away from something else.
    interrupted.current = onBack && event.data.action
    event.preventDefault()
    onBack?.()
  })

  useEffect(() => {
    if (!isWaiting || !navigation) return
    const stopListening = navigation.addListener('beforeRemove', event => interrupt(event))
    return () => {
      stopListening()
      // Whoever has come back to the modal stays.
      if (interrupted.current && !navigation.isFocused()) navigation.dispatch(interrupted.current)
      interrupted.current = undefined
    }
  }, [isWaiting, navigation])
}
