import {type ReactElement, useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import {RentalKeypadCodes} from '@/assets/keypad/RentalKeypadCodes'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {device} from '@/platform/device'

import {RentalDates, useRentalDates} from '../dates/RentalDates'
import {ConditionInspections} from '../inspection/ConditionInspections'
import {DeliveryInspection} from '../inspection/DeliveryInspection'
import {useInspections} from '../inspection/useInspections'
import {isQuick} from '../rentalRules'
import type {RentalScreenProps} from '../routes'
import {AssetCard} from './AssetCard'
import {CancelRental, useCancelRental} from './CancelRental'
import {DatesCard} from './DatesCard'
import {JobCard} from './JobCard'
import {RatesCard} from './RatesCard'
import {RentalFooter} from './RentalFooter'
import {RentalOffRent, useOffRent} from './RentalOffRent'

const {ON_RENT, OFF_RENT} = RENTAL_STATUS
const {rentals: events} = AnalyticsEventCatalog.events

type Props = {
  navigation: RentalScreenProps<'RentalDetails'>['navigation']
  rental: Rental
  /** The live status of its machine. */
  status?: AssetStatusRecord
  /** Whether the last refresh has failed. */
  isOutdated: boolean
  refreshControl: ReactElement<any>
}

/** Everything about a rental, and the forms that change it. */
export function RentalContent({navigation, rental, status, isOutdated, refreshControl}: Props) {
  const {rental_id, rental_status_id, equipment} = rental
  const event = {rental_id}

  const isOnRent = rental_status_id === ON_RENT
  const canModifyStartDate = isQuick(rental) && rental_status_id < ON_RENT
  const hasKeypadCodes = Boolean(equipment?.keypad) && (!isQuick(rental) || isOnRent)

  const cancelling = useCancelRental(rental_id)
  const goingOffRent = useOffRent(rental_id)
  const moving = useRentalDates(rental)
  const inspections = useInspections(rental)
  const [areInspectionsShown, setAreInspectionsShown] = useState(false)
  const [areCodesShown, setAreCodesShown] = useState(false)

  const toggleInspections = () => {
    events.touchConditionInspections(event)
    setAreInspectionsShown(!areInspectionsShown)
  }
  const toggleCodes = () => {
    events.touchViewKeypadCodes(event)
    setAreCodesShown(!areCodesShown)
  }
  const openDates = () => {
    const sendTouch = isOnRent ? events.touchExtendRental : events.touchModifyRentalDates
    sendTouch(event)
    moving.sheet.current?.setModalVisible(true)
  }
  const askToCancel = () => {
    events.touchCancelRental(event)
    cancelling.sheet.current?.setModalVisible(true)
  }

  return (
    <>
      <ScreenHeader
        title={`Rental #${rental_id}`}
        navigation={navigation}
        action={
          canModifyStartDate ? {title: 'Cancel Rental', onPress: askToCancel, isDestructive: true} : undefined
        }
      />
      <ScrollView
        style={styles.screen}
        // so that the home button doesn't cover the last card
        contentContainerStyle={{paddingBottom: 100}}
        refreshControl={refreshControl}
      >
        {isOutdated && <Notice text="The rental could not be refreshed." />}
        <View style={device.isTablet() && styles.columns}>
          <View style={device.isTablet() && styles.column}>
            <AssetCard
              rental={rental}
              navigation={navigation}
              openKeypadCodes={hasKeypadCodes ? toggleCodes : undefined}
              openInspections={toggleInspections}
            />
            <RatesCard rental={rental} />
          </View>
          <View style={device.isTablet() && [styles.column, styles.second]}>
            <DatesCard
              rental={rental}
              action={
                isQuick(rental) && rental_status_id <= ON_RENT
                  ? {title: isOnRent ? 'Extend Rental' : 'Modify Rental Dates', onPress: openDates}
                  : undefined
              }
            />
            <JobCard rental={rental} />
          </View>
        </View>
      </ScrollView>
      <RentalFooter
        rental={rental}
        onStart={() => {
          events.touchStartRental(event)
          inspections.open(rental.drop_off_delivery_id, ON_RENT)
        }}
        onEnd={() => {
          events.touchEndRental(event)
          inspections.open(rental.return_delivery_id, OFF_RENT)
        }}
        onOffRent={() => {
          events.touchOffRent(event)
          goingOffRent.sheet.current?.setModalVisible(true)
        }}
      />

      <CancelRental rentalId={rental_id} editor={cancelling} />
      <RentalOffRent rental={rental} editor={goingOffRent} />
      <RentalDates rental={rental} canModifyStartDate={canModifyStartDate} editor={moving} />
      {hasKeypadCodes && (
        <RentalKeypadCodes rentalId={rental_id} isVisible={areCodesShown} closeModal={toggleCodes} />
      )}
      <ConditionInspections
        rental={rental}
        isVisible={areInspectionsShown}
        closeModal={toggleInspections}
        onPerform={deliveryId => inspections.open(deliveryId)}
      />
      <DeliveryInspection
        key={inspections.opened?.deliveryId}
        rental={rental}
        status={status}
        inspections={inspections}
      />
    </>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  columns: {flexDirection: 'row'},
  column: {flex: 1},
  second: {marginLeft: -15}, // the cards already have a margin
})
