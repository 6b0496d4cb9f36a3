import {StyleSheet, Text} from 'react-native'

import type {DeliveryRecord, RentalSummary} from '@/api-types/orders'
import {ImageViewer} from '@/components/ImageViewer'
import {BuildConfig} from '@/config/BuildConfig'
import {colors} from '@/ui-kit/colors'

type DriverPhotos = {
  /** The addresses of the photos. Those of the drop-off come first. */
  driverPhotosArray: string[]
  dropOffPhotosLength: number
}

const urlsOf = (delivery?: DeliveryRecord | null) =>
  (delivery?.delivery_photos ?? []).flatMap(({photo}) =>
    photo ? [`${BuildConfig.cdnUrl}/uploads/${photo.filename}`] : [],
  )

export function getDriverPhotos(rental?: Partial<RentalSummary> | null): DriverPhotos {
  const dropOff = urlsOf(rental?.drop_off_delivery)
  return {
    driverPhotosArray: [...dropOff, ...urlsOf(rental?.return_delivery)],
    dropOffPhotosLength: dropOff.length,
  }
}

type Props = DriverPhotos & {
  modalVisible: boolean
  toggleModalVisible: () => void
  /** The names of the two deliveries. If they are given, each photo shows to which delivery it belongs. */
  dropOffPhotosType?: string
  returnPhotosType?: string
}

/** Shows the photos that drivers took of a rented machine, when they brought it and when they fetched it. */
export const DriverPhotosModal = ({
  driverPhotosArray,
  dropOffPhotosLength,
  modalVisible,
  toggleModalVisible,
  dropOffPhotosType,
  returnPhotosType,
}: Props) => (
  <ImageViewer
    uris={driverPhotosArray}
    openIndex={modalVisible ? 0 : undefined}
    onClose={toggleModalVisible}
    counter="/"
    renderFooter={
      dropOffPhotosType || returnPhotosType
        ? index => (
            <Text style={styles.label}>
              {index < dropOffPhotosLength ? dropOffPhotosType : returnPhotosType}
            </Text>
          )
        : undefined
    }
    testID="driver-photos-modal"
  />
)

const styles = StyleSheet.create({
  label: {padding: 16, color: colors.white, fontSize: 16, fontWeight: '600', textAlign: 'right'},
})
