import {Fragment} from 'react'

import {useQueryFor} from '@/api/queries/useQueryFor'
import {fetchAssetSchedule} from '@/api/thunks/rentals'
import type {Rental} from '@/api-types/rentals'
import {LineTryAgain} from '@/components/LineTryAgain'
import {TextRow} from '@/components/TextRow'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {Card} from '@/ui-kit/Card'
import {formatDateTime} from '@/utils/dates'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'

import {getOtherReservations} from './reservationRules'

const NO_VALUE = {flex: 0}

/** Lists when others have reserved the machine of a quick rental. */
export function VelloqsSchedule({rental}: {rental: Rental}) {
  const dispatch = useAppDispatch()
  const assetId = rental.equipment?.asset_id
  const schedule = useAppSelector(({velloqs}) => velloqs.assetSchedules[assetId ?? ''])
  const {isError, isLoading, refetch} = useQueryFor(
    assetId,
    // The start date is part of the key, because a moved rental needs a new schedule. In the old one, its own
    // reservation would look like somebody else's.
    ['asset-schedule', assetId, rental.start_date],
    id => dispatch(fetchAssetSchedule(id)),
    {retry: false},
  )
  const reservations = getOtherReservations(schedule, rental)

  if (isLoading) return <TextRow />
  return (
    <>
      {isError && (
        <LineTryAgain text="The reservations could not be loaded." onPress={() => void refetch()} />
      )}
      {reservations.map(({company_name, start_date, end_date}, index) => (
        <Fragment key={index}>
          <Card.LineItem
            label={company_name || 'Company Unknown'}
            labelNumberOfLines={2}
            rightSideStyles={NO_VALUE}
            hideBottomBorder
          />
          <DetailsRow label="Start Date" value={formatDateTime(start_date)} />
          <DetailsRow label="End Date" value={formatDateTime(end_date)} hideBottomBorder={false} />
        </Fragment>
      ))}
      {reservations.length === 0 && !isError && (
        <Card.LineItem label="No current reservations" rightSideStyles={NO_VALUE} hideBottomBorder />
      )}
    </>
  )
}
