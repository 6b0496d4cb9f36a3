import {useState} from 'react'
import {Image, ScrollView, StyleSheet} from 'react-native'

import {getDeliveryType} from '@/api/rules/deliveryType'
import type {DeliveryRecord, PhotoRecord} from '@/api-types/orders'
import type {Rental} from '@/api-types/rentals'
import {ImageViewer} from '@/components/ImageViewer'
import {BuildConfig} from '@/config/BuildConfig'
import {Card} from '@/ui-kit/Card'
import {Touchable} from '@/ui-kit/Touchable'
import {formatDateTime} from '@/utils/dates'
import {DetailsRow} from '@/work-orders/details/details-card/DetailsRow'

const PHOTO_SIZE = 65
const PLACEHOLDER = '--'
const DEFAULT_NOTES = 'None Noted'

/** Returns the fuel level in percent. Without the rounding, 0.29 would be shown as 28.999999999999996%. */
export const getFuelReading = (fraction?: number | null) =>
  fraction ? `${Number((fraction * 100).toPrecision(12))}%` : PLACEHOLDER

function getTitle({equipment, equipment_class, ...rental}: Rental, deliveryId: number) {
  const asset = `${getDeliveryType(rental, deliveryId)} of Asset #${equipment?.asset_id ?? ''}`
  return [asset, equipment_class?.name].filter(Boolean).join(' ')
}

/** Returns the address of a photo. The smaller copies of a new photo may not exist yet: then it is the original. */
const urlOf = (photo: PhotoRecord, size: 'small' | 'large') =>
  `${BuildConfig.cdnUrl ?? ''}/uploads/${photo[size] === false ? '' : `${size}/`}${photo.filename}`

type Props = {rental: Rental; delivery: DeliveryRecord}

/** The inspection that was recorded at a delivery. */
export function ConditionInspectionItem({rental, delivery}: Props) {
  const [openIndex, setOpenIndex] = useState<number>()
  const {delivery_id, completed_date, delivery_details, delivery_photos} = delivery
  const photos = (delivery_photos ?? []).flatMap(({photo}) => (photo?.filename ? [photo] : []))
  const rows = {
    'Completed Date': formatDateTime(completed_date),
    Notes: delivery_details?.notes || DEFAULT_NOTES,
    'Damage Description': delivery_details?.damage_description || PLACEHOLDER,
    'Fuel Level': getFuelReading(delivery_details?.fuel_reading),
    Hours: delivery_details?.hours_reading ?? PLACEHOLDER,
  }
  return (
    <Card>
      <Card.Header title={getTitle(rental, delivery_id)} />
      {Object.entries(rows).map(([label, value]) => (
        <DetailsRow key={label} label={label} value={value} labelNumberOfLines={2} valueNumberOfLines={0} />
      ))}
      {photos.length > 0 && (
        <ScrollView horizontal contentContainerStyle={styles.photos}>
          {photos.map((photo, index) => (
            <Touchable
              key={photo.filename}
              onPress={() => setOpenIndex(index)}
              accessibilityLabel={`Show photo ${index + 1}`}
            >
              <Image
                source={{uri: urlOf(photo, 'small')}}
                style={styles.photo}
                accessibilityIgnoresInvertColors
              />
            </Touchable>
          ))}
        </ScrollView>
      )}
      <ImageViewer
        uris={photos.map(photo => urlOf(photo, 'large'))}
        openIndex={openIndex}
        onClose={() => setOpenIndex(undefined)}
      />
    </Card>
  )
}

const styles = StyleSheet.create({
  photos: {gap: 4, paddingHorizontal: 15, paddingVertical: 10},
  photo: {width: PHOTO_SIZE, height: PHOTO_SIZE},
})
