import type {ReactElement} from 'react'
import {type StyleProp, Text, type TextStyle, View, type ViewStyle} from 'react-native'

import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {
  type ButtonSize,
  type ButtonType,
  getIconColor,
  getIconSize,
  getPendingColor,
  getStyles,
  SMALL_BUTTON_HEIGHT,
} from './buttonStyles'
import {CentredSpinner} from './CentredSpinner'
import {Icon, type IconName, type IconType} from './Icon'
import {Touchable} from './Touchable'

type Glyph = IconName | (string & {}) | ReactElement

export type ButtonProps = {
  title?: string
  buttonType?: ButtonType
  outline?: boolean
  size?: ButtonSize
  disabled?: boolean
  /** Shows a spinner instead of the title and the icons. Presses still work: set `disabled` too to block them. */
  pending?: boolean
  rounded?: boolean
  /** The name of an icon, or an element that is drawn as it is. */
  leftIcon?: Glyph
  rightIcon?: Glyph
  iconType?: IconType
  iconColor?: string
  onPress?: () => void
  onLongPress?: () => void
  containerStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  accessibilityLabel?: string
  testID?: string
}

/** Hides the title and the icons behind the spinner. They keep their place, so that the button keeps its size. */
const HIDDEN = {opacity: 0}

/** In the dark theme, returns a lighter title colour for buttons without a filled background. */
function useInkOnDark(buttonType: ButtonType, outline: boolean) {
  const {dark, colors} = useAppTheme()
  if (!dark) return undefined
  if (buttonType === 'text') return colors.onSurface
  if (!outline || buttonType === 'link' || buttonType === 'positive') return undefined
  return buttonType === 'negative' ? colors.error : colors.primary
}

export function Button({
  title,
  buttonType = 'default',
  outline = false,
  size = 'default',
  disabled = false,
  pending = false,
  rounded = false,
  leftIcon,
  rightIcon,
  iconType = 'light',
  iconColor,
  onPress,
  onLongPress,
  containerStyle,
  textStyle,
  accessibilityLabel = title,
  testID,
}: ButtonProps) {
  const inkOnDark = useInkOnDark(buttonType, outline)
  const styles = getStyles({
    buttonType,
    outline,
    size,
    disabled,
    rounded,
    containerStyle,
    textStyle: [inkOnDark && {color: inkOnDark}, textStyle],
  })

  const drawGlyph = (glyph: Glyph | undefined, area: ViewStyle) => {
    if (!glyph) return null
    if (typeof glyph !== 'string') return pending ? <View style={HIDDEN}>{glyph}</View> : glyph
    return (
      <Icon
        name={glyph}
        type={iconType}
        size={getIconSize(size)}
        color={getIconColor({buttonType, outline, iconColor: iconColor ?? inkOnDark})}
        containerStyle={[area, disabled && {opacity: 0.65}, pending && HIDDEN]}
      />
    )
  }

  return (
    <Touchable
      style={styles.container}
      drawnHeight={size === 'small' ? SMALL_BUTTON_HEIGHT : undefined}
      onPress={onPress}
      onLongPress={onLongPress}
      disabled={disabled}
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{disabled, busy: pending}}
      testID={testID}
    >
      {drawGlyph(leftIcon, {marginRight: 5, paddingLeft: 10})}
      {title ? (
        <Text style={[styles.title, pending && HIDDEN]} numberOfLines={2}>
          {title}
        </Text>
      ) : null}
      {drawGlyph(rightIcon, {marginLeft: 5, paddingRight: 10})}
      {pending && <CentredSpinner size="small" color={inkOnDark ?? getPendingColor(buttonType, outline)} />}
    </Touchable>
  )
}
