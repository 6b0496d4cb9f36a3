import type {LocationRecord} from '@/api-types/people'
import type {Rental} from '@/api-types/rentals'
import {Card} from '@/ui-kit/Card'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'

const UNKNOWN = '--'

/** Returns the address in two lines, as on an envelope. */
function getAddress({street_1, city, state, zip_code}: Partial<LocationRecord> = {}) {
  const place = [city, [state?.name, zip_code].filter(Boolean).join(' ')].filter(Boolean).join(', ')
  return [street_1, place].filter(Boolean).join('\n') || UNKNOWN
}

/** The card with the place where the machine works, and the order for it. */
export function JobCard({rental: {order, location_assignments}}: {rental: Rental}) {
  const site = location_assignments?.find(({location}) => location && !location.end_date)?.location
  return (
    <Card isInColumn>
      <Card.Header title="Job" />
      <DetailsRow label="PO" value={order?.reference || UNKNOWN} valueNumberOfLines={0} />
      <DetailsRow label="Job Name" value={site?.nickname || UNKNOWN} valueNumberOfLines={0} />
      <DetailsRow label="Address" value={getAddress(site)} valueNumberOfLines={0} />
    </Card>
  )
}
