import {StyleSheet, View} from 'react-native'

import {useSurface} from './surface'

type Props = {
  percentage: number
  /** Of what this is the progress. Without it, a text beside the bar says as much. */
  accessibilityLabel?: string
  height?: number
  color?: string
  /** A line in the bar's colour shows how long the whole is. */
  isFramed?: boolean
}

/** A bar that is filled as far as something has come. */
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
