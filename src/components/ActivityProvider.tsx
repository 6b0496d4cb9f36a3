import {createContext, type PropsWithChildren, use, useEffect, useRef, useState} from 'react'
import {Keyboard, StyleSheet, View} from 'react-native'

const TOUCH_COUNTS_FOR_MS = 3000
const SETTLES_AFTER_MS = 500

const Context = createContext({isScrolling: false, isKeyboardOpen: false})

/** Whether the user touched the screen lately (any touch counts), and whether the keyboard is open. */
export const useActivityContext = () => use(Context)

/** Returns the value after it has stayed the same for a while. */
function useDebouncedFlag(value: boolean) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), SETTLES_AFTER_MS)
    return () => clearTimeout(timer)
  }, [value])
  return settled
}

export function ActivityProvider({children}: PropsWithChildren) {
  const [isTouched, setIsTouched] = useState(false)
  const [isKeyboardOpen, setIsKeyboardOpen] = useState(false)
  const touchEnds = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isScrolling = useDebouncedFlag(isTouched)

  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', () => setIsKeyboardOpen(true)),
      Keyboard.addListener('keyboardDidHide', () => setIsKeyboardOpen(false)),
    ]
    return () => subscriptions.forEach(subscription => subscription.remove())
  }, [])

  // React Native calls this at the start of each touch. `false` leaves the touch to the element under the finger.
  const noteTouch = () => {
    clearTimeout(touchEnds.current)
    setIsTouched(true)
    touchEnds.current = setTimeout(() => setIsTouched(false), TOUCH_COUNTS_FOR_MS)
    return false
  }

  return (
    <Context value={{isScrolling, isKeyboardOpen}}>
      <View style={StyleSheet.absoluteFill} onStartShouldSetResponderCapture={noteTouch}>
        {children}
      </View>
    </Context>
  )
}
