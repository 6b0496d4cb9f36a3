import type {StyleProp, ViewStyle} from 'react-native'
import Svg, {Path} from 'react-native-svg'

import {type RemixGlyphName, remixGlyphs} from './remixGlyph'

export type GlyphProps = {
  width?: number | string
  height?: number | string
  fill?: string
  style?: StyleProp<ViewStyle>
  testID?: string
  accessibilityLabel?: string
}

const glyph = (name: RemixGlyphName) =>
  function Glyph({width = 24, height = 24, fill = '#000', ...rest}: GlyphProps) {
    return (
      <Svg width={width} height={height} viewBox="0 0 24 24" {...rest}>
        <Path d={remixGlyphs[name]} fill={fill} />
      </Svg>
    )
  }

export const AlignLeftIcon = glyph('alignLeft')
export const ArrowDownSLineIcon = glyph('arrowDownSLine')
export const ArrowLeftSLineIcon = glyph('arrowLeftSLine')
export const ArrowRightSLineIcon = glyph('arrowRightSLine')
export const BatteryLowLineIcon = glyph('batteryLowLine')
export const BluetoothLineIcon = glyph('bluetoothLine')
export const CheckboxBlankLineIcon = glyph('checkboxBlankLine')
export const CheckboxFillIcon = glyph('checkboxFill')
export const CloseCircleFillIcon = glyph('closeCircleFill')
export const CloseLineIcon = glyph('closeLine')
export const EqualizerLineIcon = glyph('equalizerLine')
export const GasStationLineIcon = glyph('gasStationLine')
export const GlobalLineIcon = glyph('globalLine')
export const Home5LineIcon = glyph('home5Line')
export const MapLineIcon = glyph('mapLine')
export const MenuLineIcon = glyph('menuLine')
export const NavigationFillIcon = glyph('navigationFill')
export const Plug2LineIcon = glyph('plug2Line')
export const SearchLineIcon = glyph('searchLine')
export const ShapeLineIcon = glyph('shapeLine')
export const UserLineIcon = glyph('userLine')
export const VidiconLineIcon = glyph('vidiconLine')

/** The keypad that unlocks a machine. */
export function CvKeypadIcon({width = 24, height = 24, fill = '#000', ...rest}: GlyphProps) {
  const keys = [4, 10, 16].flatMap(x => [2, 7.5, 13, 18.5].map(y => `M${x} ${y}h4v4h-4z`))
  return (
    <Svg width={width} height={height} viewBox="0 0 24 24" {...rest}>
      <Path d={keys.join('')} fill={fill} />
    </Svg>
  )
}

const GEAR =
  'M19.9 7L20.7 2.2L27.3 2.2L28.1 7A17.5 17.5 0 0 1 33.1 9.1L37.1 6.3L41.7 10.9L38.9 14.9A17.5 17.5 0 0 1 41 19.9L45.8 20.7L45.8 27.3L41 28.1A17.5 17.5 0 0 1 38.9 33.1L41.7 37.1L37.1 41.7L33.1 38.9A17.5 17.5 0 0 1 28.1 41L27.3 45.8L20.7 45.8L19.9 41A17.5 17.5 0 0 1 14.9 38.9L10.9 41.7L6.3 37.1L9.1 33.1A17.5 17.5 0 0 1 7 28.1L2.2 27.3L2.2 20.7L7 19.9A17.5 17.5 0 0 1 9.1 14.9L6.3 10.9L10.9 6.3L14.9 9.1A17.5 17.5 0 0 1 19.9 7ZM35.5 24A11.5 11.5 0 1 0 12.5 24A11.5 11.5 0 1 0 35.5 24Z'

/** The gear from the logo of the app's maker, in its own colours. */
export function CvLogoGearColorIcon({width = 48, height = 48, fill, ...rest}: GlyphProps) {
  return (
    <Svg width={width} height={height} viewBox="0 0 48 48" {...rest}>
      <Path d={GEAR} fill={fill ?? '#006EF3'} fillRule="evenodd" />
      <Path
        d="M18.800 29 24 17.500 29.200 29"
        fill="none"
        stroke={fill ?? '#002655'}
        strokeWidth={3.6}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  )
}
