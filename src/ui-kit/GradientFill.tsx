import {useEffect, useState} from 'react'
import {Animated, Easing, StyleSheet} from 'react-native'

import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {hexToRgba} from './colors'

const SWEEPS_IN_MS = 1500

type Props = {startColor?: string; endColor?: string}

/** An animation for content that is still loading. It fills its parent from the left, again and again. */
export function GradientFill({startColor, endColor}: Props) {
  const {dark, colors} = useAppTheme()
  const [start, end] = dark
    ? [hexToRgba(colors.outline, 0.2), hexToRgba(colors.outline, 0.4)]
    : ['rgb(207, 207, 209)', 'rgb(196, 200, 203)']
  const [progress] = useState(() => new Animated.Value(0))

  // Without dependencies, so that the animation starts again after every render.
  useEffect(() => {
    progress.setValue(0)
    const sweep = Animated.loop(
      Animated.timing(progress, {
        toValue: 1,
        duration: SWEEPS_IN_MS,
        easing: Easing.inOut(Easing.ease),
        useNativeDriver: false, // the native driver can animate neither widths nor colours
      }),
    )
    sweep.start()
    return () => sweep.stop()
  })

  return (
    <Animated.View
      style={[
        styles.fill,
        {
          width: progress.interpolate({
            inputRange: [0, 1],
            outputRange: ['0%', '100%'],
            extrapolate: 'clamp',
          }),
          backgroundColor: progress.interpolate({
            inputRange: [0, 1],
            outputRange: [startColor ?? start, endColor ?? end],
          }),
        },
      ]}
    />
  )
}

const styles = StyleSheet.create({fill: {position: 'absolute', left: 0, top: 0, bottom: 0}})
