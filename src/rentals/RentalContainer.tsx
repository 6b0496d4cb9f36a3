import {useCallback, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import {Notice} from '@/components/Notice'
import {RecordList} from '@/components/RecordList'
import {ScreenHeader} from '@/components/ScreenHeader'
import {WorkOrderRowLoading} from '@/components/work-order-list/WorkOrderRowLoading'
import type {FlatRental} from '@/store/entities'
import {Button} from '@/ui-kit/Button'
import {SegmentedControl} from '@/ui-kit/SegmentedControl'

import {RentalRowItem} from './RentalRowItem'
import {getRentalsSectionsData} from './rentalRules'
import type {RentalScreenProps} from './routes'
import {useRentals} from './useRentals'

const {touchReserved, touchOnRent, touchPickup, touchHistorical} = AnalyticsEventCatalog.events.rentals
const {ON_RENT, OFF_RENT} = RENTAL_STATUS

const SEGMENTS = [
  {label: 'Reserved', sendTouch: touchReserved, hasStatus: (id: number) => id < ON_RENT},
  {label: 'On Rent', sendTouch: touchOnRent, hasStatus: (id: number) => id === ON_RENT},
  {label: 'Pickup', sendTouch: touchPickup, hasStatus: (id: number) => id === OFF_RENT},
  {label: 'Historical', sendTouch: touchHistorical, hasStatus: (id: number) => id > OFF_RENT},
]
const HISTORICAL = 3

const groupByLocation = (rentals: FlatRental[]) =>
  getRentalsSectionsData(rentals).map(({title, data}) => ({
    title: `${title.toUpperCase()} (${data.length})`,
    data,
  }))

/** The screen with the company's rentals: reserved, on rent, waiting for pickup, and historical. */
export function RentalContainer({navigation}: RentalScreenProps<'RentalList'>) {
  const [activeSegment, setActiveSegment] = useState(0)
  const {label, hasStatus} = SEGMENTS[activeSegment]
  const {rentals, isLoading, hasFailed, isOutdated, reload} = useRentals(
    hasStatus,
    activeSegment === HISTORICAL,
  )

  const changeSegment = (segment: number) => {
    SEGMENTS[segment].sendTouch()
    setActiveSegment(segment)
  }
  const openRental = useCallback(
    (rentalId: number) => navigation.navigate('RentalDetails', {rentalId}),
    [navigation],
  )
  const drawRow = useCallback(
    ({item}: {item: FlatRental}) => <RentalRowItem rental={item} onPress={openRental} />,
    [openRental],
  )
  return (
    <>
      <ScreenHeader title="Rentals" navigation={navigation} />
      <SegmentedControl
        values={SEGMENTS.map(segment => segment.label)}
        selectedIndex={activeSegment}
        onTabPress={changeSegment}
      />
      <RecordList
        key={label} // so that each segment opens at the top
        name="rentals"
        rows={rentals}
        keyOf={({rental_id}) => String(rental_id)}
        renderItem={drawRow}
        groupBy={groupByLocation}
        isLoading={isLoading}
        placeholder={<WorkOrderRowLoading />}
        hasFailed={hasFailed}
        isOutdated={isOutdated}
        reload={reload}
        empty={
          <Notice text={`There are no available ${label} Rentals.`}>
            <Button title="Press here to refresh" leftIcon="sync" outline onPress={() => void reload()} />
          </Notice>
        }
      />
    </>
  )
}
