import {StyleSheet, Text} from 'react-native'

import {getDeliveryType} from '@/api/deliveryTypes'
import type {RentalSummary} from '@/api-types/orders'
import {ImageViewer} from '@/components/ImageViewer'
import {BuildConfig} from '@/config/BuildConfig'
import {colors} from '@/ui-kit/colors'

type DriverPhoto = {url: string; deliveryType: string}

/** Those of the way there come first. */
export function getDriverPhotos(rental?: RentalSummary | null): DriverPhoto[] {
  const deliveries = [
    {delivery: rental?.drop_off_delivery, id: rental?.drop_off_delivery_id},
    {delivery: rental?.return_delivery, id: rental?.return_delivery_id},
  ]
  return deliveries.flatMap(({delivery, id}) =>
    (delivery?.delivery_photos ?? []).flatMap(({photo}) =>
      photo
        ? {url: `${BuildConfig.cdnUrl}/uploads/${photo.filename}`, deliveryType: getDeliveryType(rental, id)}
        : [],
    ),
  )
}

type Props = {
  photos: DriverPhoto[]
  isVisible: boolean
  close: () => void
  /** Tells with each photo on which way it was taken. */
  showDeliveryType?: boolean
}

export const DriverPhotosModal = ({photos, isVisible, close, showDeliveryType = false}: Props) => (
  <ImageViewer
    uris={photos.map(({url}) => url)}
    openIndex={isVisible ? 0 : undefined}
    onClose={close}
    counter="/"
    renderFooter={
      showDeliveryType
        ? index => <Text style={styles.deliveryType}>{photos[index].deliveryType}</Text>
        : undefined
    }
  />
)

const styles = StyleSheet.create({
  deliveryType: {padding: 16, color: colors.white, fontSize: 16, fontWeight: '600', textAlign: 'right'},
})
