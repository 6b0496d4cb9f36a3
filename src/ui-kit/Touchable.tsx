import {StyleSheet, TouchableOpacity, type TouchableOpacityProps, View} from 'react-native'

import {guardLastPress} from './DoubleTapGuard'
import {notePress} from './modals/focus'

/** The smallest width and height of everything that can be pressed, so that users can press it with gloves on. */
export const MIN_TOUCH_SIZE = 44

/** The style for Paper's buttons, which would otherwise be too small. */
export const TOUCHABLE = {minHeight: MIN_TOUCH_SIZE}
/** The style for icons in Paper's text fields, which would otherwise be too small. */
export const TOUCHABLE_ICON = {width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, margin: 0}

type Props = TouchableOpacityProps & {
  /** The visible width, if it may be too small for a finger. The area that reacts to a touch is then wider. */
  drawnWidth?: number
  /** The visible height, if it may be too small for a finger. The area that reacts to a touch is then higher. */
  drawnHeight?: number
  /** After a press, something else stands in this place. The second tap of a double tap must not press it. */
  makesWay?: boolean
}

/** Makes its children pressable. They fade while they are pressed. */
export function Touchable({
  drawnWidth = MIN_TOUCH_SIZE,
  drawnHeight = MIN_TOUCH_SIZE,
  makesWay = false,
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
          if (makesWay) guardLastPress()
          onPress(event)
        })
      }
      {...props}
    >
      {/* Browsers have no `hitSlop`. There, this child makes the touch area larger. */}
      {isSmall && <View style={[StyleSheet.absoluteFill, {left: -x, right: -x, top: -y, bottom: -y}]} />}
      {children}
    </TouchableOpacity>
  )
}
