import {useEffect, useRef, useState} from 'react'
import {Animated, Easing, StyleSheet} from 'react-native'

import {Button, type ButtonProps} from '@/ui-kit/Button'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'

type Props = {
  isClockedIn: boolean
  isOnBreak: boolean
  /** A clock event is being sent, by this card or by a form. */
  isSaving: boolean
  /** The button that has sent the event. */
  sender?: 'main' | 'break'
  /** The current work is still loading. "Change Work" must wait, because an empty form would remove the work. */
  isWorkLoading: boolean
  onClockIn: () => void
  onClockOut: () => void
  onBreak: () => void
  offBreak: () => void
  onChangeWork: () => void
}

const ROW_HEIGHT = 52
const OPENS_IN_MS = 300
/** The row waits until the form of the clock-in has closed. */
const WAITS_MS = 400
const EASING = Easing.bezier(0.42, 0, 0.58, 1)

const move = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, {toValue, duration, easing: EASING, useNativeDriver: false})

/** Moves a value up or down a little, and back. */
const nudge = (value: Animated.Value, by: number) =>
  Animated.sequence([move(value, by, 0.75 * OPENS_IN_MS), move(value, 0, 0.25 * OPENS_IN_MS)])

/** Opens and closes the row of buttons for users on the clock. When the card appears, the row isn't animated. */
function useOpeningRow(isOpen: boolean, isOnBreak: boolean) {
  const [isDrawn, setIsDrawn] = useState(isOpen)
  const [[height, padding, opacity, rowY, mainY]] = useState(() =>
    [isOpen ? ROW_HEIGHT : 0, isOpen ? 12 : 0, isOpen ? 1 : 0, 0, 0].map(value => new Animated.Value(value)),
  )
  const wasOpen = useRef(isOpen)
  const wasOnBreak = useRef(isOnBreak)

  useEffect(() => {
    if (isOpen === wasOpen.current) return
    wasOpen.current = isOpen
    const opening = Animated.parallel([
      Animated.stagger(50, [
        move(height, isOpen ? ROW_HEIGHT : 0, OPENS_IN_MS),
        move(opacity, isOpen ? 1 : 0, OPENS_IN_MS),
        move(padding, isOpen ? 12 : 0, OPENS_IN_MS),
      ]),
      nudge(mainY, isOpen ? 5 : -5),
      nudge(rowY, isOpen ? -5 : 5),
    ])
    const start = () => {
      setIsDrawn(true)
      opening.start(({finished}) => finished && setIsDrawn(isOpen))
    }
    const timer = setTimeout(start, isOpen && !wasOnBreak.current ? WAITS_MS : 0)
    return () => {
      clearTimeout(timer)
      opening.stop()
    }
  }, [isOpen, height, opacity, padding, mainY, rowY])

  useEffect(() => {
    wasOnBreak.current = isOnBreak
  }, [isOnBreak])

  return {
    isDrawn,
    rowStyle: {height, opacity, paddingBottom: padding, transform: [{translateY: rowY}]},
    mainStyle: {transform: [{translateY: mainY}]},
  }
}

/** Shows the buttons for what the user can do next. The caller runs the actions. */
export function PunchCardButtons({
  isClockedIn,
  isOnBreak,
  isSaving,
  sender,
  isWorkLoading,
  onClockIn,
  onClockOut,
  onBreak,
  offBreak,
  onChangeWork,
}: Props) {
  const {isDrawn, rowStyle, mainStyle} = useOpeningRow(isClockedIn, isOnBreak)
  // "Clock-out" now stands where "End break" was.
  useEffect(guardLastPress, [isClockedIn, isOnBreak])
  const main: ButtonProps = isOnBreak
    ? {title: 'End break', buttonType: 'secondary', outline: true, onPress: offBreak}
    : isClockedIn
      ? {title: 'Clock-out', buttonType: 'tertiary', onPress: onClockOut}
      : {title: 'Clock-in', buttonType: 'primary', onPress: onClockIn}
  const side = {buttonType: 'secondary', outline: true, containerStyle: styles.side} as const
  // The pressed button only ignores presses: if it were disabled, it would lose the focus.
  const pendingIf = (isSender: boolean) =>
    isSaving && (isSender ? {pending: true, onPress: undefined} : {disabled: true})

  return (
    <>
      {isDrawn && (
        <Animated.View style={[styles.row, rowStyle]}>
          <Button
            {...side}
            title="Take a Break"
            disabled={!isClockedIn}
            onPress={onBreak}
            {...pendingIf(sender === 'break')}
          />
          <Button
            {...side}
            title="Change Work"
            disabled={isSaving || !isClockedIn || isWorkLoading}
            onPress={onChangeWork}
          />
        </Animated.View>
      )}
      <Animated.View style={mainStyle}>
        <Button {...main} {...pendingIf(sender === 'main')} />
      </Animated.View>
    </>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', gap: 16, overflow: 'hidden'},
  side: {flex: 1},
})
