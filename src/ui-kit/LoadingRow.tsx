import {type DimensionValue, View} from 'react-native'

import {borders} from './colors'
import {GradientFill} from './GradientFill'
import {useSurface} from './surface'

type Size = {height: number; width: DimensionValue}

export const SIZES = {
  SMALL: {height: 12, width: '40%'},
  LARGE: {height: 16, width: '80%'},
  FULL: {height: 16, width: '100%'},
} satisfies Record<string, Size>

type Props = {
  width?: Size
  height?: number
  backgroundColor?: string
  loadingStartColor?: string
  loadingEndColor?: string
}

/** A placeholder for a line of text that is still loading. */
export function LoadingRow({
  width = SIZES.LARGE,
  height,
  backgroundColor,
  loadingStartColor,
  loadingEndColor,
}: Props) {
  const {border} = useSurface()
  const color = backgroundColor ?? border
  return (
    <View
      style={{
        borderRadius: borders.smallRadius,
        borderWidth: 1,
        overflow: 'hidden',
        ...width,
        height: height || width.height,
        backgroundColor: color,
        borderColor: color,
      }}
    >
      <GradientFill startColor={loadingStartColor} endColor={loadingEndColor} />
    </View>
  )
}
