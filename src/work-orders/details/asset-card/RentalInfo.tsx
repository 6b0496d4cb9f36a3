import {useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {useDriverPhotos, useLatestRental} from '@/api/queries/latestRental'
import {isClosedWorkOrder} from '@/api/rules/workOrderRules'
import type {LocationRecord} from '@/api-types/people'
import type {WorkOrder} from '@/api-types/workOrders'
import {Share} from '@/assets/details/Share'
import {canOpen, type Navigation} from '@/components/canOpen'
import {LineTryAgain} from '@/components/LineTryAgain'
import {TextRow} from '@/components/TextRow'
import {useIdentity} from '@/identity'
import {Card} from '@/ui-kit/Card'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'
import {useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'
import {toPhoneUrl} from '@/utils/findLinks'
import {getFullName} from '@/utils/getFullName'
import {openUrl} from '@/utils/openUrl'

import {isRentalServiceProvider} from '../../pickers/userRules'
import {DriverPhotosModal, getDriverPhotos} from '../driver-photos/DriverPhotosModal'

const UNKNOWN = 'N/A'
const ADMINISTRATOR = 1
const RENTALS_ROUTE = 'RentalsStack'

/** Returns the address in several lines, as on an envelope. */
function getAddressText(location?: LocationRecord | null) {
  if (!location?.street_1) return UNKNOWN
  const {street_1, street_2, city, state} = location
  const place = [city, state?.abbreviation].filter(Boolean).join(', ')
  return [street_1, street_2, place].filter(Boolean).join('\n')
}

type Props = {navigation: Navigation; workOrder: WorkOrder}

/** Shows who has rented the machine now, or had it last. Only companies that service rented machines see this. */
export function RentalInfo({navigation, workOrder}: Props) {
  const identity = useIdentity()
  const isProvider = isRentalServiceProvider(identity?.companyId)
  const isShown = useIsScreenShown()
  // Loaded again when the user returns to this screen: they may have ended the rental in its details.
  const {data, isPending, refetch} = useLatestRental(workOrder.asset_id, isProvider && isShown)
  const {data: photographed} = useDriverPhotos(workOrder.asset_id, isProvider)
  const [showsPhotos, setShowsPhotos] = useState(false)

  if (!isProvider || !workOrder.asset_id) return null
  if (isPending) return <RentalInfoLoading />
  if (!data) return <LineTryAgain text="The rental could not be loaded." onPress={() => void refetch()} />

  const event = {workorder_id: workOrder.id}
  const events = getWorkOrderTypeEvents(workOrder.work_order_type_id)
  const {latest_rental: rental, rental_branch} = data
  const customer = rental?.order?.user
  const delivery = rental?.drop_off_delivery
  const phone = delivery?.contact_phone_number
  const address = getAddressText(delivery?.location)
  const photos = getDriverPhotos(photographed?.latest_rental)
  const canOpenRental =
    rental?.rental_id && identity?.securityLevelId === ADMINISTRATOR && canOpen(navigation, RENTALS_ROUTE)

  const openRental = () => {
    events.touchRentalId(event)
    navigation.navigate(RENTALS_ROUTE, {
      screen: 'RentalDetails',
      params: {rentalId: String(rental?.rental_id)},
    })
  }
  const call = () => {
    events.touchCallPOC(event)
    if (phone) openUrl(toPhoneUrl(phone))
  }
  const togglePhotos = () => {
    if (!showsPhotos) events.touchViewDriverPhotos(event)
    setShowsPhotos(!showsPhotos)
  }

  return (
    <>
      <Heading />
      <Row label="Rental ID" value={rental?.rental_id} onPress={canOpenRental ? openRental : undefined} />
      <Row label="Customer Name" value={customer && getFullName(customer)} />
      <Row label="Rental Branch" value={rental_branch?.name} />
      <Row label="Company Name" value={customer?.company?.name} />
      <Row label="Contact Name" value={delivery?.contact_name} />
      <Row label="Contact Phone Number" value={phone} onPress={phone ? call : undefined} />
      <Row label="Rental Status" value={rental?.rental_status?.name} />
      <Share
        content={address}
        pressTrigger="onPress"
        accessibilityLabel={`Rental Delivery Address: ${address}`}
        onPress={({action, activityType = UNKNOWN}) =>
          events.touchRentalDeliveryAddress({action, activity_type: activityType})
        }
      >
        <Row label="Rental Delivery Address" value={address} isLink />
      </Share>
      {!isClosedWorkOrder(workOrder) && photos.driverPhotosArray.length > 0 && (
        <Row label="Driver Photos" value="View Photos" onPress={togglePhotos} />
      )}
      <DriverPhotosModal {...photos} modalVisible={showsPhotos} toggleModalVisible={togglePhotos} />
    </>
  )
}

const Heading = () => <Card.LineItem label="Rental Info" hideBottomBorder />

type RowProps = {
  label: string
  value?: string | number | null
  onPress?: () => void
  /** Shows the value in the colour of a link, because the whole row can be pressed. */
  isLink?: boolean
}

function Row({label, value, onPress, isLink}: RowProps) {
  const {primaryBlue} = useSurface()
  return (
    <Card.LineItem
      label={label}
      labelNumberOfLines={2}
      value={value || UNKNOWN}
      valueNumberOfLines={0}
      onPress={onPress}
      hideBottomBorder
      containerStyles={styles.row}
      labelStyles={styles.label}
      valueStyles={isLink && {color: primaryBlue}}
    />
  )
}

const RentalInfoLoading = () => (
  <>
    <Heading />
    <View style={styles.loading}>
      {(['small', 'large', 'small', 'large', 'small', 'large'] as const).map((size, index) => (
        <TextRow key={index} size={size} />
      ))}
    </View>
  </>
)

const styles = StyleSheet.create({
  row: {minHeight: MIN_TOUCH_SIZE, marginLeft: 30, paddingVertical: 5},
  label: {fontWeight: '400'},
  loading: {paddingLeft: 30, paddingBottom: 15},
})
