import {useCallback} from 'react'
import {FlatList} from 'react-native'
import {Button} from 'react-native-paper'

import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {COLUMN} from '@/ui-kit/column'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {StyledViewScreen} from './MapScreen'
import type {TripScreenProps} from './routes'
import {TripsCard} from './TripsCard'
import {TripsCardsLoading} from './TripsLoading'
import {useTimecards} from './useTimecards'

/** The screen with an asset's days, the latest first. Earlier days load as the user scrolls. */
export function Trips({navigation, route}: TripScreenProps<'Trips'>) {
  const {assetId} = route.params
  const {timecards, state, isEmpty, hasEarlier, loadEarlier, reload} = useTimecards(assetId)
  const openDay = useCallback(
    (timecardDate: string) => navigation.navigate('TripsByDay', {assetId, timecardDate}),
    [navigation, assetId],
  )

  const drawEnd = () => {
    if (state === 'loading') return <TripsCardsLoading />
    if (state === 'failed') return <TryAgain text="The trips could not be loaded." onPress={reload} />
    if (!isEmpty) return null
    return (
      <Notice text="No trips are known for these days.">
        {hasEarlier && (
          <Button mode="outlined" contentStyle={{minHeight: MIN_TOUCH_SIZE}} onPress={loadEarlier}>
            Earlier Days
          </Button>
        )}
      </Notice>
    )
  }
  return (
    <StyledViewScreen>
      <ScreenHeader title="Trips" navigation={navigation} />
      <FlatList
        data={timecards}
        keyExtractor={({date}) => date}
        renderItem={({item}) => <TripsCard assetId={assetId} timecard={item} onOpenDay={openDay} />}
        initialNumToRender={7}
        onEndReachedThreshold={0.25}
        // After days without data, nothing loads by itself, or it might never end. The user can press "Earlier Days".
        onEndReached={() => state === 'loaded' && !isEmpty && hasEarlier && loadEarlier()}
        ListFooterComponent={drawEnd()}
        contentContainerStyle={{...COLUMN, paddingBottom: 100}} // so that the home button doesn't cover the last day
      />
    </StyledViewScreen>
  )
}
