import {StyleSheet, Text, View} from 'react-native'
import Svg, {Path, Rect} from 'react-native-svg'

import {colors} from '@/ui-kit/colors'
import {Plug2LineIcon} from '@/ui-kit/icons/iconKit'

type Size = {width?: number; height?: number}

const LIGHT_GRAY = '#D1D3D4'
const DARK_GRAY = '#414042'
const RED = '#DD1A21'

const KEY_COLUMNS = [58, 129, 201, 272]
const KEY_ROWS = [94, 165, 237]

/** The icon of an asset that has a keypad. */
export function AssetKeyPad({width = 20, height = 20}: Size) {
  const keys = KEY_ROWS.flatMap(y => KEY_COLUMNS.map(x => `M${x} ${y}h29.4v29.4h-29.4z`))
  return (
    <Svg width={width} height={height} viewBox="0 0 360 360">
      <Rect width={360} height={360} rx={60} fill={LIGHT_GRAY} />
      <Path d={keys.join('')} fill={DARK_GRAY} />
    </Svg>
  )
}

/** The icon of an asset whose tracker has lost its power. */
export const AssetUnplugged = ({width = 20, height = 20}: Size) => (
  <Plug2LineIcon width={width} height={height} fill={RED} />
)

export const NoTracker = () => (
  <View style={styles.pill}>
    <Text style={styles.pillText}>NO TRACKER</Text>
  </View>
)

/** An arrow that rises out of a box. */
export const ShareIcon = ({width = 20, height = 20, color = colors.defaultIcon}: Size & {color?: string}) => (
  <Svg width={width} height={height} viewBox="0 0 1000 1000">
    <Path
      d="M500 30 720 250l-57 57-123-123v456h-80V184L337 307l-57-57ZM340 380v80H220v430h560V460H660v-80h200v590H140V380Z"
      fill={color}
    />
  </Svg>
)

const styles = StyleSheet.create({
  pill: {
    justifyContent: 'center',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 10,
    backgroundColor: LIGHT_GRAY,
  },
  pillText: {color: DARK_GRAY, fontSize: 10, textAlign: 'center'},
})
