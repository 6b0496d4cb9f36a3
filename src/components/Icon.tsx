import {type StyleProp, Text, View, type ViewStyle} from 'react-native'
import {Path, Svg} from 'react-native-svg'

import {remixGlyph} from '@/ui-kit/icons/remixGlyph'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  /** The name of an icon of the Remix set, such as "ri-home-4-line". */
  name?: string
  size?: number
  color?: string
  onPress?: () => void
  disabled?: boolean
  containerStyle?: StyleProp<ViewStyle>
  /** The text for screen readers. An icon that can be pressed needs it. */
  accessibilityLabel?: string
  testID?: string
}

const idOf = (base: string | undefined, part: string) => [base, part].filter(Boolean).join('-')

/** Draws an icon of the Remix set, whose names begin with "ri-". For all other icons, use the `Icon` of `@/ui-kit`. */
export function Icon({
  name,
  size = 16,
  color,
  onPress,
  disabled,
  containerStyle,
  accessibilityLabel,
  testID = name,
}: Props) {
  const {colors} = useAppTheme()
  const path = remixGlyph(name ?? '')
  const glyph = path ? (
    <Svg width={`${size}`} height={`${size}`} viewBox="0 0 24 24" testID={idOf(testID, 'icon')}>
      <Path d={path} fill={color ?? colors.onSurface} />
    </Svg>
  ) : (
    <Text testID={idOf(testID, 'icon')}>Invalid Icon Name</Text>
  )

  if (!onPress) {
    return (
      <View style={containerStyle} aria-hidden>
        {glyph}
      </View>
    )
  }
  return (
    <Touchable
      style={containerStyle}
      drawnWidth={size}
      drawnHeight={size}
      disabled={disabled}
      onPress={onPress}
      accessibilityLabel={accessibilityLabel}
      testID={idOf(testID, 'pressable')}
    >
      {glyph}
    </Touchable>
  )
}

export default Icon
