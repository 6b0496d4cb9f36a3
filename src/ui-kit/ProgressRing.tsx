import type {PropsWithChildren} from 'react'
import {StyleSheet, View} from 'react-native'
import Svg, {Circle} from 'react-native-svg'

type Props = PropsWithChildren<{
  /** From 0 to 100. */
  fill: number
  size: number
  width: number
  color: string
  trackColor: string
  /** Where the ring begins, in degrees from the top. */
  start?: number
  /** The length of the ring in degrees. 360 is a full circle. */
  sweep?: number
}>

/** A ring, or a part of a ring, that shows how much of something is done. Its children are shown in the middle. */
export function ProgressRing({
  fill,
  size,
  width,
  color,
  trackColor,
  start = 0,
  sweep = 360,
  children,
}: Props) {
  const radius = (size - width) / 2
  const circumference = 2 * Math.PI * radius
  const arc = (stroke: string, percent: number) => (
    <Circle
      cx={size / 2}
      cy={size / 2}
      r={radius}
      fill="none"
      stroke={stroke}
      strokeWidth={width}
      strokeLinecap="round"
      strokeDasharray={[(circumference * sweep * percent) / 36_000, circumference]}
    />
  )
  return (
    <View style={[styles.middle, {width: size, height: size}]}>
      <Svg
        width={size}
        height={size}
        style={[StyleSheet.absoluteFill, {transform: [{rotate: `${start - 90}deg`}]}]}
      >
        {arc(trackColor, 100)}
        {/* Without this check, the round ends would draw a dot for 0. */}
        {fill > 0 && arc(color, fill)}
      </Svg>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({middle: {alignItems: 'center', justifyContent: 'center'}})
