import {useNavigation} from '@react-navigation/native'
import {useEffect, useEffectEvent} from 'react'

/** Runs whenever the user comes back to the screen from another one. */
export function useOnReturn(run: () => void) {
  const navigation = useNavigation()
  const runNow = useEffectEvent(run)
  useEffect(() => {
    let wasLeft = false
    const stops = [
      navigation.addListener('blur', () => {
        wasLeft = true
      }),
      navigation.addListener('focus', () => {
        if (wasLeft) runNow()
      }),
    ]
    return () => stops.forEach(stop => stop())
  }, [navigation])
}
