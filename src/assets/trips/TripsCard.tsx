import {memo, useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import type {AssetTimecard} from '@/api-types/assets'
import {Button} from '@/components/Button'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {getPath, getTripCount} from './tripRules'
import {TripsLink} from './TripsLink'
import {TripsMap} from './TripsMap'
import {useTripsOfDay} from './useTripsOfDay'

type Props = {assetId: number; timecard: AssetTimecard; onOpenDay: (date: string) => void}

/** One day of an asset. A button shows a map of the day's trips. */
export const TripsCard = memo(function TripsCard({assetId, timecard, onOpenDay}: Props) {
  const {colors} = useAppTheme()
  const {date} = timecard
  const [isUnfolded, setIsUnfolded] = useState(false)
  const {trips, isLoading, hasFailed, reload} = useTripsOfDay(assetId, date, isUnfolded)

  const paths = trips.map(getPath).filter(path => path.length > 0)
  const isMapShown = paths.length > 0
  const isMissing = getTripCount(timecard) === 0 || (isUnfolded && !isMapShown && !isLoading && !hasFailed)

  return (
    <View style={[styles.card, {borderColor: colors.outlineVariant}]} testID={`trips-card-${date}`}>
      <TripsLink timecard={timecard} onPress={() => onOpenDay(date)} />
      {isUnfolded && hasFailed && !isMapShown && (
        <Text style={[styles.note, {color: colors.error}]}>The trips could not be loaded.</Text>
      )}
      {isMissing ? (
        <Text style={[styles.note, {color: colors.onSurfaceVariant}]}>No Map</Text>
      ) : (
        <Button
          title={isMapShown ? 'Hide Map' : 'Show Map'}
          buttonType="text"
          loading={isUnfolded && isLoading && !isMapShown}
          titleStyle={{color: colors.primary}}
          onPress={() => (isUnfolded && !isMapShown ? void reload() : setIsUnfolded(!isUnfolded))}
        />
      )}
      {isMapShown && (
        <View style={styles.map}>
          <TripsMap trips={paths} />
        </View>
      )}
    </View>
  )
})

const styles = StyleSheet.create({
  card: {borderBottomWidth: StyleSheet.hairlineWidth},
  note: {paddingTop: 4, paddingBottom: 16, textAlign: 'center'},
  map: {height: 150},
})
