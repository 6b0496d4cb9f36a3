import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {offRent} from '@/api/thunks/rentals'
import type {Rental} from '@/api-types/rentals'
import {DetailLineItem} from '@/components/DetailLineItem'
import {useAppDispatch} from '@/store/hooks'
import {formatDateTime} from '@/utils/dates'
import {FieldSheet} from '@/work-orders/details/details-card/FieldSheet'
import {type FieldEditor, useFieldEditor} from '@/work-orders/details/details-card/useFieldEditor'

import {countRentalDays} from '../rentalRules'

export function useOffRent(rentalId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((_isSure: true) => {
    AnalyticsEventCatalog.events.rentals.touchConfirmOffRent({rental_id: rentalId})
    return dispatch(offRent(rentalId))
  })
}

type Props = {rental: Rental; editor: FieldEditor<true>}

/** Shows the dates and the duration of a rental, and asks the user to confirm its end. */
export const RentalOffRent = ({rental: {rental_id, start_date}, editor}: Props) => (
  <FieldSheet title={`Rental #${rental_id}`} saveTitle="Confirm Off Rent" editor={editor} value>
    <Dates start={start_date} />
  </FieldSheet>
)

/** A separate component, because it takes the time at which the sheet opens as the end. */
function Dates({start}: {start: string}) {
  const end = new Date()
  return (
    <>
      <DetailLineItem label="Start Date" value={formatDateTime(start, null)} />
      <DetailLineItem label="End Date" value={formatDateTime(end)} />
      <DetailLineItem label="Rental Duration" value={countRentalDays(start, end)} />
    </>
  )
}
