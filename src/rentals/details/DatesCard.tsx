import type {Rental} from '@/api-types/rentals'
import {Card} from '@/ui-kit/Card'
import {formatDateTime} from '@/utils/dates'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'

type Props = {
  rental: Rental
  /** The button that changes the dates. Missing if they can't be changed. */
  action?: {title: string; onPress: () => void}
}

export const DatesCard = ({rental: {start_date, end_date}, action}: Props) => (
  <Card isInColumn>
    <Card.Header title="Est. Dates" rightActionText={action?.title} rightActionOnPress={action?.onPress} />
    <DetailsRow label="Start Date" value={formatDateTime(start_date)} />
    <DetailsRow label="End Date" value={formatDateTime(end_date)} />
  </Card>
)
