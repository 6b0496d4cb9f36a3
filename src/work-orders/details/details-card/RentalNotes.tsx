import {useState} from 'react'
import {Text, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {useDriverPhotos} from '@/api/queries/latestRental'
import {useRental} from '@/api/queries/rentals'
import {isRefusal} from '@/api/request/ApiError'
import {getDeliveryType} from '@/api/rules/deliveryType'
import type {WorkOrder} from '@/api-types/workOrders'
import {LineTryAgain} from '@/components/LineTryAgain'
import {TextRow} from '@/components/TextRow'
import {useIdentity} from '@/identity'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {isRentalServiceProvider} from '../../pickers/userRules'
import {DriverPhotosModal, getDriverPhotos} from '../driver-photos/DriverPhotosModal'
import {USER_ROLES} from './detailsRules'

/** Shows what the driver noted and photographed when the machine came back from its rental. */
export function RentalNotes({workOrder}: {workOrder: WorkOrder}) {
  const styles = useStyles()
  const identity = useIdentity()
  const [isOpen, setIsOpen] = useState(false)
  const isProvider = isRentalServiceProvider(identity?.companyId)
  const isAdministrator = identity?.securityLevelId === USER_ROLES.APP_ADMIN
  const rentalId = workOrder.work_order_originator?.originator_id

  const rentalQuery = useRental(rentalId, isProvider && isAdministrator)
  const assetQuery = useDriverPhotos(workOrder.asset_id, isProvider && !isAdministrator)
  if (!isProvider) return null

  const {isLoadingError, error, refetch} = isAdministrator ? rentalQuery : assetQuery
  if (isLoadingError && !isRefusal(error))
    return <LineTryAgain text="The driver's notes could not be loaded." onPress={() => void refetch()} />
  if (rentalQuery.isLoading) {
    return (
      <View style={styles.notes} testID="loading-container">
        <View style={styles.texts}>
          <TextRow size="small" />
          <TextRow size="large" />
        </View>
      </View>
    )
  }

  const rental = rentalQuery.data
  const latest = assetQuery.data?.latest_rental
  // Another customer may have rented the machine since then. The server may not say which rental the photos are from.
  const source = rental ?? ((latest?.rental_id ?? rentalId) === rentalId ? latest : undefined)
  const photos = getDriverPhotos(source)
  const {notes, damage_description} = rental?.return_delivery?.delivery_details ?? {}

  const open = () => {
    AnalyticsEventCatalog.events.inspections.touchViewDriverPhotos({workorder_id: workOrder.id})
    setIsOpen(true)
  }
  return (
    <View style={styles.notes}>
      {photos.driverPhotosArray.length > 0 && (
        <Touchable style={styles.photos} onPress={open} testID="driver-photos-modal-toggle-button">
          <Text style={styles.link}>View Driver Photos</Text>
        </Touchable>
      )}
      <View style={styles.texts}>
        <Text style={styles.text}>{`Driver notes: ${textOf(notes)}`}</Text>
        <Text style={styles.text}>{`Driver damage noted: ${textOf(damage_description)}`}</Text>
      </View>
      <DriverPhotosModal
        {...photos}
        modalVisible={isOpen}
        toggleModalVisible={() => setIsOpen(false)}
        dropOffPhotosType={getDeliveryType(source, source?.drop_off_delivery_id)}
        returnPhotosType={getDeliveryType(source, source?.return_delivery_id)}
      />
    </View>
  )
}

const textOf = (value: unknown) => (typeof value === 'string' && value ? value : '--')

const useStyles = surfaceStyles(colors => ({
  notes: {
    flexDirection: 'row-reverse', // the photos load last, and must not move the texts down
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    marginBottom: 12,
    paddingHorizontal: 15,
  },
  texts: {flex: 1, gap: 4},
  photos: {justifyContent: 'center', minHeight: MIN_TOUCH_SIZE},
  link: {color: colors.primaryBlue, fontSize: normalizeText(14), fontWeight: '600'},
  text: {color: colors.text, fontSize: normalizeText(14)},
}))
