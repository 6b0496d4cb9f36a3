import {StyleSheet, TouchableOpacity, type TouchableOpacityProps, View} from 'react-native'

import {notePress} from './modals/focus'

/** Nothing to press is smaller than this, so that it can be hit with gloves on. */
export const MIN_TOUCH_SIZE = 44

/** For Paper's buttons and for the icons in its text fields, which are smaller by themselves. */
export const TOUCHABLE = {minHeight: MIN_TOUCH_SIZE}
export const TOUCHABLE_ICON = {width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, margin: 0}

type Props = TouchableOpacityProps & {
  /** The drawn width and height, where they may be too small for a finger: the target then reaches beyond them. */
  drawnWidth?: number
  drawnHeight?: number
}

/** A touch target that dims while pressed. */
export function Touchable({
  drawnWidth = MIN_TOUCH_SIZE,
  drawnHeight = MIN_TOUCH_SIZE,
  onPress,
  children,
  ...props
}: Props) {
  const x = Math.max(0, (MIN_TOUCH_SIZE - drawnWidth) / 2)
  const y = Math.max(0, (MIN_TOUCH_SIZE - drawnHeight) / 2)
  const isSmall = x > 0 || y > 0

  return (
    <TouchableOpacity
      accessibilityRole="button"
      hitSlop={isSmall ? {left: x, right: x, top: y, bottom: y} : undefined}
      onPress={
        onPress &&
        (event => {
          notePress(event)
          onPress(event)
        })
      }
      {...props}
    >
      {/* Browsers have no hitSlop. There this child widens the target. */}
      {isSmall && <View style={[StyleSheet.absoluteFill, {left: -x, right: -x, top: -y, bottom: -y}]} />}
      {children}
    </TouchableOpacity>
  )
}
