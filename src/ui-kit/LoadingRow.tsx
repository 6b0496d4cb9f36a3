import {type DimensionValue, View} from 'react-native'

import {borders, colors} from './colors'
import {GradientFill} from './GradientFill'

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

/** Stands for a line of text that is still loading. */
export function LoadingRow({
  width = SIZES.LARGE,
  height,
  backgroundColor = colors.border,
  loadingStartColor,
  loadingEndColor,
}: Props) {
  return (
    <View
      style={{
        borderRadius: borders.smallRadius,
        borderWidth: 1,
        overflow: 'hidden',
        ...width,
        height: height || width.height,
        backgroundColor,
        borderColor: backgroundColor,
      }}
    >
      <GradientFill startColor={loadingStartColor} endColor={loadingEndColor} />
    </View>
  )
}
