import {LinearGradient} from 'expo-linear-gradient'
import type {ComponentProps} from 'react'
import {type DimensionValue, type StyleProp, View, type ViewStyle} from 'react-native'
import Animated, {css} from 'react-native-reanimated'

import {colors, hexToRgba} from './colors'
import {useAppTheme} from './theme/useAppTheme'

// A CSS animation needs no JavaScript for each frame. A list shows many of these while its rows are loading.
const SWEEP: ComponentProps<typeof Animated.View>['style'] = {
  width: '100%',
  height: '100%',
  animationName: css.keyframes({
    '0%': {transform: [{translateX: '-100%'}]},
    '55%': {transform: [{translateX: '100%'}]},
    '100%': {transform: [{translateX: '100%'}]},
  }),
  animationDuration: '2.2s',
  animationTimingFunction: 'ease-in-out',
  animationIterationCount: 'infinite',
}

const WIDTHS = {
  xxs: '5%',
  xs: '10%',
  small: '40%',
  medium: '60%',
  large: '80%',
  full: '100%',
} satisfies Record<string, DimensionValue>

type Props = {
  size?: keyof typeof WIDTHS
  /** Replaces the width of `size`. */
  width?: DimensionValue
  height?: number
  /** For a circle, this is its radius. */
  borderRadius?: number
  shape?: 'rect' | 'circle'
  style?: StyleProp<ViewStyle>
}

/** A placeholder for content that is still loading. A bright stripe moves over it again and again. */
export function Skeleton({
  size = 'small',
  width = WIDTHS[size],
  height = 10,
  borderRadius = 2,
  shape = 'rect',
  style,
}: Props) {
  const theme = useAppTheme()
  const [background, gleam] = theme.dark
    ? [theme.colors.surfaceVariant, hexToRgba(theme.colors.outline, 0.4)]
    : [colors.$color_gray_100, colors.$color_gray_200]

  const drawn: ViewStyle =
    shape === 'circle' ? {width: 2 * borderRadius, height: 2 * borderRadius} : {width: '100%', height: '100%'}

  return (
    <View style={[{width, height, overflow: 'hidden'}, style]} aria-hidden>
      <View style={[drawn, {borderRadius, overflow: 'hidden', backgroundColor: background}]}>
        <Animated.View style={SWEEP}>
          <LinearGradient
            colors={[background, gleam, background]}
            start={{x: 0, y: 0}}
            end={{x: 1, y: 0}}
            style={{flex: 1}}
          />
        </Animated.View>
      </View>
    </View>
  )
}
