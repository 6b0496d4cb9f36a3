import {PhotoFrame} from '@/assets/PhotoFrame'
import {BuildConfig} from '@/config/BuildConfig'

type Props = {
  /** A file name, or a whole address if the photo is stored elsewhere. */
  assetPhoto?: string
  assetTypeName: string
}

export const vehiclePlaceholderImage = `${BuildConfig.cdnUrl}/img/vehicleplaceholder.png`
export const equipmentPlaceholderImage = `${BuildConfig.cdnUrl}/img/equipmentplaceholder.png`

const addressOf = (photo: string) =>
  /^https?:/i.test(photo) ? photo : `${BuildConfig.cdnUrl}/uploads/small/${photo}`

export function AssetListItemPhoto({assetPhoto, assetTypeName}: Props) {
  const placeholder =
    assetTypeName.toLowerCase() === 'vehicle' ? vehiclePlaceholderImage : equipmentPlaceholderImage
  return (
    <PhotoFrame
      uri={assetPhoto ? addressOf(assetPhoto) : placeholder}
      placeholder={placeholder}
      size={50}
      borderRadius={4}
      testID="asset-photo"
    />
  )
}
