import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import type {AssetTimecard} from '@/api-types/assets'
import {Icon} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'
import {formatDayMonthYear} from '@/utils/dates'

import {getDurationText, getTripCount, getTripDistance} from './tripRules'

type Props = {
  timecard: AssetTimecard
  /** Without it, the summary can't be pressed. */
  onPress?: () => void
}

/** A short summary of what an asset did on one day. */
export function TripsLink({timecard, onPress}: Props) {
  const {colors} = useAppTheme()
  const trips = getTripCount(timecard)

  const summary = (
    <View style={styles.summary}>
      <Text variant="labelMedium" style={{color: colors.onSurfaceVariant}}>
        {formatDayMonthYear(timecard.date, '').toUpperCase()}
      </Text>
      <View style={styles.row}>
        <Text variant="titleMedium">{`${trips ?? ''} Trips`.trimStart()}</Text>
        <Text style={styles.measures}>
          {getTripDistance(timecard.distance)} · {getDurationText(timecard.on_time)}
        </Text>
      </View>
    </View>
  )
  if (!onPress) return <View style={styles.block}>{summary}</View>
  return (
    <Touchable style={styles.block} onPress={onPress} disabled={trips === 0}>
      {summary}
      <Icon name="chevron-right" size={18} color={trips === 0 ? 'transparent' : colors.secondary} />
    </Touchable>
  )
}

const styles = StyleSheet.create({
  block: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    paddingTop: 12,
    paddingBottom: 8,
  },
  summary: {flex: 1, gap: 4},
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8},
  measures: {flexShrink: 1, textAlign: 'right'},
})
