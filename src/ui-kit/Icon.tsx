import {type StyleProp, View, type ViewStyle} from 'react-native'
import Svg, {Path} from 'react-native-svg'

import {colors} from './colors'
import {kitGlyphs} from './icons/glyphs.generated'
import {Touchable} from './Touchable'

export type IconType = 'regular' | 'light' | 'solid'
export type IconName = keyof typeof kitGlyphs

export type IconProps = {
  /** For an unknown name, the icon "question-circle" is shown. */
  name?: IconName | (string & {})
  type?: IconType
  size?: number | string
  color?: string
  iconStyle?: StyleProp<ViewStyle>
  containerStyle?: StyleProp<ViewStyle>
  onPress?: () => void
  disabled?: boolean
  /** What a screen reader says. Without it, an icon that can be pressed gets a usual name, such as "Back". */
  accessibilityLabel?: string
  testID?: string
}

const PADDING = 5

/** Returns what a screen reader says for an icon that can be pressed. */
export const spokenName = (name: string) => SPOKEN_NAMES[name] ?? name.replaceAll('-', ' ')

// The usual action of an icon that can be pressed.
const SPOKEN_NAMES: Record<string, string> = {
  'chevron-left': 'Back',
  'chevron-right': 'Open',
  plus: 'Add',
  'plus-circle': 'Add',
  times: 'Close',
  'times-circle': 'Remove',
  trash: 'Delete',
}

/** An icon of the kit, in one of its three styles. */
export function Icon({
  name = 'question-circle',
  type = 'regular',
  size = 16,
  color = colors.defaultIcon,
  iconStyle,
  containerStyle,
  onPress,
  disabled = false,
  accessibilityLabel,
  testID,
}: IconProps) {
  const glyph = kitGlyphs[name as IconName] ?? kitGlyphs['question-circle']
  const drawing = (
    <Svg width={size} height={size} viewBox="0 0 256 256" style={iconStyle}>
      <Path d={glyph[type]} fill={color} />
    </Svg>
  )

  if (!onPress) {
    return (
      <View
        style={containerStyle}
        testID={testID}
        accessible={accessibilityLabel !== undefined}
        aria-hidden={accessibilityLabel === undefined}
        accessibilityRole={accessibilityLabel ? 'image' : undefined}
        accessibilityLabel={accessibilityLabel}
      >
        {drawing}
      </View>
    )
  }
  const drawnSize = Number(size) + 2 * PADDING
  return (
    <Touchable
      onPress={onPress}
      disabled={disabled}
      drawnWidth={drawnSize}
      drawnHeight={drawnSize}
      style={[{padding: PADDING}, containerStyle]}
      accessibilityLabel={accessibilityLabel ?? spokenName(name)}
      testID={testID}
    >
      <View>{drawing}</View>
    </Touchable>
  )
}
