import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {usePortraitLock} from '@/components/usePortraitLock'
import {RefreshControl} from '@/platform/RefreshControl'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {DetailsLoading} from '@/work-orders/details/details-card/DetailsLoading'

import type {RentalScreenProps} from '../routes'
import {RentalContent} from './RentalContent'
import {useRental} from './useRental'

const NOT_LOADED = 'The rental could not be loaded.'

/** The screen of one rental: the machine, the place, the dates, and everything that the user can do with it. */
export function RentalDetails({navigation, route}: RentalScreenProps<'RentalDetails'>) {
  const rentalId = Number(route.params.rentalId)
  const {rental, status, failure, isRefreshing, refresh} = useRental(rentalId)
  const {colors} = useAppTheme()
  usePortraitLock(useIsScreenShown())

  if (rental) {
    return (
      <RentalContent
        navigation={navigation}
        rental={rental}
        status={status}
        isOutdated={failure !== null}
        refreshControl={
          <RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh()} color={colors.primary} />
        }
      />
    )
  }
  return (
    <>
      <ScreenHeader title={`Rental #${rentalId}`} navigation={navigation} />
      {isRefusal(failure) ? (
        <Notice text={refusalOf(failure) ?? NOT_LOADED} />
      ) : failure ? (
        <TryAgain text={NOT_LOADED} onPress={() => void refresh()} />
      ) : (
        <DetailsLoading />
      )}
    </>
  )
}
