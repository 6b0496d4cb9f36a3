import {LinearGradient} from 'expo-linear-gradient'
import {useEffect, useState} from 'react'
import {
  Animated,
  type DimensionValue,
  Easing,
  Platform,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native'

import {colors, hexToRgba} from '@/ui-kit/colors'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {useComponentSize} from './useComponentSize'

const SWEEPS_IN_MS = 1200
const RESTS_FOR_MS = 1000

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
  /** Wins over the size. */
  width?: DimensionValue
  height?: number
  /** Of a circle it is the radius. */
  borderRadius?: number
  shape?: 'rect' | 'circle'
  style?: StyleProp<ViewStyle>
}

/** Stands for something that is still loading; a gleam runs over it now and then. */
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
  const box = useComponentSize()
  const [progress] = useState(() => new Animated.Value(0))

  useEffect(() => {
    const sweep = Animated.loop(
      Animated.sequence([
        Animated.timing(progress, {
          toValue: 1,
          duration: SWEEPS_IN_MS,
          easing: Easing.inOut(Easing.ease),
          useNativeDriver: Platform.OS !== 'web',
        }),
        Animated.delay(RESTS_FOR_MS),
      ]),
    )
    sweep.start()
    return () => sweep.stop()
  }, [progress])

  const drawn: ViewStyle =
    shape === 'circle' ? {width: 2 * borderRadius, height: 2 * borderRadius} : {width: '100%', height: '100%'}
  const translateX = progress.interpolate({
    inputRange: [0, 1],
    outputRange: [-box.size.width, box.size.width],
  })

  return (
    <View style={[{width, height, overflow: 'hidden'}, style]} aria-hidden>
      <View
        style={[drawn, {borderRadius, overflow: 'hidden', backgroundColor: background}]}
        onLayout={box.onLayout}
      >
        <Animated.View style={{width: '100%', height: '100%', transform: [{translateX}]}}>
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
