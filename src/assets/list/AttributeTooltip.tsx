import {useState} from 'react'
import {Pressable, StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'
import Svg, {Path} from 'react-native-svg'

import type {AssetAttribute} from '@/assets/fleet/records'
import {
  BatteryLowLineIcon,
  BluetoothLineIcon,
  CvKeypadIcon,
  GasStationLineIcon,
  type GlyphProps,
  Plug2LineIcon,
  UserLineIcon,
  VidiconLineIcon,
} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

const SIZE = 20

/** The icon for the brakes: a disc between its shoes. */
export const BrakeStatus = ({width = 24, height = 24, fill = '#000', ...rest}: GlyphProps) => (
  <Svg width={width} height={height} viewBox="0 0 30 30" {...rest}>
    <Path
      d="M15 6a9 9 0 1 0 0 18 9 9 0 0 0 0-18ZM15 0a15 15 0 1 0 0 30 15 15 0 0 0 0-30Zm0 2a13 13 0 1 1 0 26 13 13 0 0 1 0-26Z"
      fill={fill}
      fillRule="evenodd"
    />
  </Svg>
)

type Look = {
  title?: string
  Glyph: (props: GlyphProps) => React.JSX.Element
  color?: 'success' | 'warning' | 'error'
}

const LOOKS: Record<string, Look> = {
  driver: {title: 'Driver', Glyph: UserLineIcon},
  fuel: {title: 'Fuel level', Glyph: GasStationLineIcon},
  unplugged: {title: 'Unplugged', Glyph: Plug2LineIcon, color: 'error'},
  bleLowBattery: {title: 'Low battery', Glyph: BatteryLowLineIcon, color: 'error'},
  keypad: {title: 'Keypad', Glyph: CvKeypadIcon},
  camera: {title: 'Camera', Glyph: VidiconLineIcon},
  bluetoothNode: {title: 'Bluetooth', Glyph: BluetoothLineIcon},
  diagnosticCodes: {Glyph: BrakeStatus, color: 'error'},
  brakeStatus: {title: 'Brake status', Glyph: BrakeStatus},
}
const BRAKE_COLORS: Record<string, Look['color']> = {1: 'success', 2: 'warning', 3: 'error'}

type Props = AssetAttribute & {
  /** What a tap on the whole row does. A tap on the icon must do it, too. */
  onPress?: () => void
}

/** The icon of an attribute. Its name appears while the mouse is over it, and during a long press. */
export function AttributeTooltip({type, label, onPress}: Props) {
  const {colors} = useAppTheme()
  const [isNamed, setIsNamed] = useState(false)
  const look = type && Object.hasOwn(LOOKS, type) ? LOOKS[type] : undefined
  if (!look) return null

  const {Glyph, title = label ?? ''} = look
  const color = type === 'brakeStatus' ? BRAKE_COLORS[label ?? ''] : look.color
  const showName = () => setIsNamed(true)
  const hideName = () => setIsNamed(false)
  return (
    <Pressable
      onPress={onPress}
      onLongPress={showName}
      onPressOut={hideName}
      onHoverIn={showName}
      onHoverOut={hideName}
      // For the keyboard and for screen readers, the icon belongs to its row.
      accessible={false}
      tabIndex={-1}
      testID={`attribute-tooltip-${type}`}
    >
      <Glyph
        width={SIZE}
        height={SIZE}
        fill={colors[color ?? 'outline']}
        accessibilityLabel={title}
        testID={`attribute-icon-${type}`}
      />
      {isNamed && (
        <View style={[styles.name, {backgroundColor: colors.inverseSurface}]} aria-hidden>
          <Text variant="labelMedium" numberOfLines={1} style={{color: colors.inverseOnSurface}}>
            {title}
          </Text>
        </View>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  name: {
    position: 'absolute',
    zIndex: 1,
    left: 0,
    bottom: SIZE + 4,
    width: 'auto',
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 4,
    pointerEvents: 'none',
  },
})
