import {type PropsWithChildren, useEffect, useRef, useState} from 'react'
import {Platform, StyleSheet, View} from 'react-native'

/** The longest pause within a double tap. Practised users press the same place again after little more. */
const GUARDS_FOR_MS = 300
const SIZE = 88

type Place = {left: number; top: number}

const listeners = new Set<() => void>()

/**
 * Call it when something else appears under the user's finger. For a moment, that place ignores presses: the second
 * tap of a double tap would otherwise press what the user hasn't seen.
 */
export const guardLastPress = () => listeners.forEach(guard => guard())

/** Must contain everything that can be pressed, and fill the window. */
export function DoubleTapGuard({children}: PropsWithChildren) {
  const lastPress = useRef<Place>(undefined)
  const [guarded, setGuarded] = useState<Place>()

  useEffect(() => {
    const guard = () => setGuarded(lastPress.current && {...lastPress.current})
    listeners.add(guard)
    return () => void listeners.delete(guard)
  }, [])
  useEffect(() => {
    if (!guarded) return
    const timer = setTimeout(setGuarded, GUARDS_FOR_MS, undefined)
    return () => clearTimeout(timer)
  }, [guarded])

  const notePress = ({nativeEvent: {pageX, pageY}}: {nativeEvent: {pageX: number; pageY: number}}) => {
    lastPress.current = {left: pageX - SIZE / 2, top: pageY - SIZE / 2}
    return false // so that the touch goes on to what is pressed
  }
  const forgetPress = () => {
    lastPress.current = undefined
  }
  // A browser drops a press if something covers its place before the finger is lifted. So guard nothing until then.
  const notesPress =
    Platform.OS === 'web'
      ? {onPointerDown: forgetPress, onPointerUp: notePress}
      : {onStartShouldSetResponderCapture: notePress}

  return (
    <View style={styles.all} {...notesPress}>
      {children}
      {guarded && <View style={[styles.guard, guarded]} onStartShouldSetResponder={() => true} />}
    </View>
  )
}

const styles = StyleSheet.create({
  all: {flex: 1},
  guard: {position: 'absolute', width: SIZE, height: SIZE},
})
