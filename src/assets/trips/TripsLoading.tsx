import {StyleSheet, View} from 'react-native'

import {TextRow} from '@/components/TextRow'
import {Icon} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Size = 'small' | 'large'

function Rows({sizes}: {sizes: Size[]}) {
  const {colors} = useAppTheme()
  return (
    <View style={[styles.rows, {borderColor: colors.outlineVariant}]}>
      {sizes.map((size, index) => (
        <TextRow key={index} size={size} />
      ))}
    </View>
  )
}

const times = (count: number, sizes: Size[]) =>
  Array.from({length: count}, (_, index) => <Rows key={index} sizes={sizes} />)

/** A placeholder while days load. */
export const TripsCardsLoading = () => (
  <View testID="trips-loading">{times(6, ['small', 'large', 'small'])}</View>
)

/** A placeholder while the trips of one day load. */
export function TripsByDayLoading() {
  const {colors} = useAppTheme()
  return (
    <View style={styles.day} testID="trips-loading">
      <View style={styles.top}>
        <View style={styles.map}>
          <Icon name="map-marked" size={100} color={colors.outlineVariant} />
        </View>
        <Rows sizes={['small', 'large']} />
      </View>
      {times(5, ['small', 'large', 'large', 'small'])}
    </View>
  )
}

const styles = StyleSheet.create({
  rows: {minHeight: 85, justifyContent: 'center', paddingHorizontal: 16, borderBottomWidth: 1},
  day: {flex: 1, overflow: 'hidden'},
  top: {height: '70%'},
  map: {flex: 1, alignItems: 'center', justifyContent: 'center'},
})
