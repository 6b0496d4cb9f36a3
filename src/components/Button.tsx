import {memo, type ReactElement, useEffect, useRef} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'

import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {borders, colors} from '@/ui-kit/colors'
import {Icon, type IconProps} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {ThemedText} from '@/ui-kit/ThemedText'
import {Touchable} from '@/ui-kit/Touchable'

const DEBOUNCE_MS = 500

type Look = {background?: string; ink?: string; isBare?: true}

const LOOKS = {
  default: {background: colors.defaultButton},
  primary: {background: colors.primary},
  primaryInvert: {background: 'rgb( 248, 246, 252 )', ink: colors.primary},
  positive: {background: colors.positive},
  negative: {background: colors.negative},
  link: {background: 'transparent', ink: colors.link},
  text: {background: 'transparent', isBare: true},
  custom: {},
} satisfies Record<string, Look>

type Glyph = IconProps | ReactElement

export type ButtonProps = {
  title: string
  /** Called once for several quick presses, half a second after the last one. */
  onPress?: () => void
  buttonType?: keyof typeof LOOKS
  disabled?: boolean
  /** Shows a spinner instead of the title. */
  loading?: boolean
  /** Makes room beside the title for an icon that the caller draws. */
  icon?: object
  leftIcon?: Glyph
  rightIcon?: Glyph
  buttonStyle?: StyleProp<ViewStyle>
  titleStyle?: StyleProp<TextStyle>
  containerViewStyle?: StyleProp<ViewStyle>
  testID?: string
}

function useDebounced(onPress?: () => void) {
  const latest = useRef(onPress)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => {
    latest.current = onPress
  })
  // The timer goes on after the button has gone, because a press counts even if its screen has closed meanwhile.
  return () => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => latest.current?.(), DEBOUNCE_MS)
  }
}

/**
 * A button that reacts once to several quick presses, half a second after the last one. Use it for presses that open,
 * share or choose something. If the user must see at once that a press counts, use the `Button` of `@/ui-kit`.
 */
export const Button = memo(function Button({
  title,
  onPress,
  buttonType = 'default',
  disabled = false,
  loading = false,
  icon,
  leftIcon,
  rightIcon,
  buttonStyle,
  titleStyle,
  containerViewStyle,
  testID,
}: ButtonProps) {
  const press = useDebounced(onPress)
  const {text} = useSurface()
  const {background, ink, isBare}: Look = LOOKS[buttonType]
  const color = ink ?? (isBare ? text : colors.white)
  const hasCorners = buttonType !== 'link' && buttonType !== 'text'

  const drawGlyph = (glyph?: Glyph) =>
    glyph && ('props' in glyph ? glyph : <Icon color={color} size={18} {...glyph} />)

  return (
    <View style={[!isBare && styles.container, containerViewStyle]}>
      <Touchable
        style={[
          styles.button,
          isBare && styles.bare,
          hasCorners && {borderRadius: borders.smallRadius},
          {backgroundColor: background},
          disabled && styles.disabled,
          buttonStyle,
        ]}
        onPress={press}
        disabled={disabled}
        accessibilityLabel={title}
        accessibilityState={{disabled, busy: loading}}
        testID={testID}
      >
        {drawGlyph(leftIcon)}
        <ThemedText
          numberOfLines={2}
          style={[
            styles.title,
            {color},
            isBare && {fontSize: 14},
            icon && styles.besideIcon,
            titleStyle,
            loading && styles.hidden,
          ]}
        >
          {title}
        </ThemedText>
        {drawGlyph(rightIcon)}
        {loading && <CentredSpinner size="small" color={color} />}
      </Touchable>
    </View>
  )
})

export default Button

const styles = StyleSheet.create({
  container: {marginHorizontal: 16},
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    padding: 12,
  },
  bare: {padding: 0},
  disabled: {opacity: 0.5},
  title: {flexShrink: 1, fontSize: 16, fontWeight: '500', textAlign: 'center'},
  hidden: {opacity: 0}, // so that the button keeps its size
  besideIcon: {marginHorizontal: 10},
})
