import {StyleSheet, View} from 'react-native'

import {useSurface} from './surface'

type Props = {
  percentage: number
  /** The name of the bar for screen readers. Without it, they ignore the bar: a text beside it must say the same. */
  accessibilityLabel?: string
  height?: number
  color?: string
  /** Draws a frame in the bar's colour around its full length. */
  isFramed?: boolean
}

/** A bar that shows how much of something is done. */
export function ProgressBar({
  percentage,
  accessibilityLabel,
  height = 6,
  color: ownColor,
  isFramed = false,
}: Props) {
  const {border, primaryBlue} = useSurface()
  const color = ownColor ?? primaryBlue
  const ground = isFramed ? {borderWidth: 1, borderColor: color} : {backgroundColor: border}
  return (
    <View
      style={[styles.track, ground, {height, borderRadius: height / 2}]}
      accessible={Boolean(accessibilityLabel)}
      aria-hidden={!accessibilityLabel}
      accessibilityRole="progressbar"
      accessibilityLabel={accessibilityLabel}
      accessibilityValue={{min: 0, max: 100, now: percentage}}
      aria-valuenow={percentage}
    >
      <View style={{height, width: `${percentage}%`, backgroundColor: color}} />
    </View>
  )
}

const styles = StyleSheet.create({track: {overflow: 'hidden'}})
