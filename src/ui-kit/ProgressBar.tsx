import {StyleSheet, View} from 'react-native'

import {useSurface} from './surface'

type Props = {
  percentage: number
  /** Of what this is the progress. */
  accessibilityLabel: string
  height?: number
  color?: string
}

/** A bar that is filled as far as something has come. */
export function ProgressBar({percentage, accessibilityLabel, height = 6, color}: Props) {
  const {border, primaryBlue} = useSurface()
  return (
    <View
      style={[styles.track, {height, borderRadius: height / 2, backgroundColor: border}]}
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={accessibilityLabel}
      accessibilityValue={{min: 0, max: 100, now: percentage}}
      aria-valuenow={percentage}
    >
      <View style={{height, width: `${percentage}%`, backgroundColor: color ?? primaryBlue}} />
    </View>
  )
}

const styles = StyleSheet.create({track: {overflow: 'hidden'}})
