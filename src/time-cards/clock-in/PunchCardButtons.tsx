import {useEffect, useRef, useState} from 'react'
import {Animated, Easing, StyleSheet} from 'react-native'

import {Button, type ButtonProps} from '@/ui-kit/Button'

type Props = {
  isClockedIn: boolean
  isOnBreak: boolean
  /** A clock event is under way, be it from another form. */
  isSaving: boolean
  /** The button that has sent it. */
  sender?: 'main' | 'break'
  /** What the user works on is not known yet: a form without it would take it away. */
  isWorkLoading: boolean
  onClockIn: () => void
  onClockOut: () => void
  onBreak: () => void
  offBreak: () => void
  onChangeWork: () => void
}

const ROW_HEIGHT = 52
const OPENS_IN_MS = 300
/** The form of a clock-in has to close first. */
const WAITS_MS = 400
const EASING = Easing.bezier(0.42, 0, 0.58, 1)

const move = (value: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(value, {toValue, duration, easing: EASING, useNativeDriver: false})

/** Up or down a little, and back. */
const nudge = (value: Animated.Value, by: number) =>
  Animated.sequence([move(value, by, 0.75 * OPENS_IN_MS), move(value, 0, 0.25 * OPENS_IN_MS)])

/** Opens the row of buttons that only those on the clock have. As the card appears, it stands there at once. */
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

/** Knows nothing of the clock but what the user may do next. */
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
  const main: ButtonProps = isOnBreak
    ? {title: 'End break', buttonType: 'secondary', outline: true, onPress: offBreak}
    : isClockedIn
      ? {title: 'Clock-out', buttonType: 'tertiary', onPress: onClockOut}
      : {title: 'Clock-in', buttonType: 'primary', onPress: onClockIn}
  const side = {buttonType: 'secondary', outline: true, containerStyle: styles.side} as const
  // A disabled button would lose the focus: the one that was pressed only turns deaf.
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
