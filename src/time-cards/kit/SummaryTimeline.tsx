import {StyleSheet, View} from 'react-native'

import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'

import {hourColors} from './hourColors'

type Hours = keyof typeof hourColors

type Props = {
  /** Each percentage is a part of the whole width, from 0 to 100. */
  regularPercentage: number
  overtimePercentage: number
  assignedPercentage: number
  unassignedPercentage: number
  size?: 'small' | 'large'
  isLoading?: boolean
}

const HEIGHTS = {small: 8, large: 12}

/** Two bars: regular and overtime hours, assigned and unassigned hours. The texts around them say the same. */
export function SummaryTimeline({size = 'large', isLoading = false, ...percentages}: Props) {
  const styles = useStyles()
  const height = HEIGHTS[size]
  const bar = {height, borderRadius: height / 2}

  const drawBar = (...hours: [Hours, Hours]) => (
    <View style={[styles.track, bar]}>
      {hours.map(kind => (
        <View
          key={kind}
          style={[bar, {width: `${percentages[`${kind}Percentage`]}%`, backgroundColor: hourColors[kind]}]}
        />
      ))}
    </View>
  )
  return (
    <View style={placing.bars} testID="summaryTimeline" aria-hidden>
      {isLoading ? (
        <>
          <Skeleton width="100%" {...bar} />
          <Skeleton width="100%" {...bar} />
        </>
      ) : (
        <>
          {drawBar('regular', 'overtime')}
          {drawBar('assigned', 'unassigned')}
        </>
      )}
    </View>
  )
}

const placing = StyleSheet.create({bars: {gap: 4}})

const useStyles = surfaceStyles(colors => ({
  track: {flexDirection: 'row', overflow: 'hidden', backgroundColor: colors.border},
}))
