import {useEffect, useEffectEvent, useRef, useState} from 'react'
import {Image, View} from 'react-native'
import {Button} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getImageUrl} from '@/api/getImageUrl'
import type {ASSET_TYPE_ID} from '@/api-types/ids'
import {Icon} from '@/components/Icon'
import {ImageViewer} from '@/components/ImageViewer'
import {ListRow} from '@/components/ListRow'
import {logError} from '@/platform/logError'
import type {DevicePhoto} from '@/platform/photos.types'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {usePhotoPicker} from './usePhotoPicker'
import {type AssetPhoto, uploadAssetPhoto} from './uploadAssetPhoto'

const {addAsset} = AnalyticsEventCatalog.events

const SIDE = 116
const TOUCHABLE = {minHeight: MIN_TOUCH_SIZE}
const CENTRED = {alignSelf: 'center'} as const

const StyledView = styled.View`
  align-self: center;
  width: ${SIDE}px;
  height: ${SIDE}px;
`
const StyledTouchable = styled(Touchable)`
  width: ${SIDE}px;
  height: ${SIDE}px;
  border-radius: ${SIDE / 2}px;
  overflow: hidden;
  background-color: ${({theme}) => theme.colors.surfaceVariant};
`
const StyledImage = styled(Image)`
  width: ${SIDE}px;
  height: ${SIDE}px;
`
const StyledIcon = styled(Icon).attrs(({theme}) => ({
  color: theme.colors.onPrimary,
  containerStyle: {
    position: 'absolute',
    right: -8,
    bottom: -8,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: theme.colors.primary,
  },
}))``

type Props = {
  /** Decides what is shown while there is no photo. */
  assetTypeId?: ASSET_TYPE_ID
  value?: AssetPhoto
  onChange: (photo?: AssetPhoto) => void
  /** Told whether a photo is on its way: until it has arrived, the form must not be saved. */
  isUploadingCallback?: (isUploading: boolean) => void
  /** A photo that could not be uploaded. The form keeps it for another try. */
  unsent?: DevicePhoto
  onUnsentChange?: (photo?: DevicePhoto) => void
}

/** The photo of a new machine. It is uploaded as soon as it is chosen. */
export function AssetImage({
  assetTypeId,
  value,
  onChange,
  isUploadingCallback,
  unsent,
  onUnsentChange,
}: Props) {
  const {colors} = useAppTheme()
  const dispatch = useAppDispatch()
  const pick = usePhotoPicker()
  const menu = useRef<ActionSheetHandle>(null)
  const [isPreviewOpen, setIsPreviewOpen] = useState(false)
  const [uploading, setUploading] = useState<DevicePhoto>()
  // The platform takes a moment until it shows what it has got.
  const [uploaded, setUploaded] = useState<{photo: DevicePhoto; url: string}>()
  const latest = useRef<DevicePhoto>(undefined)

  const isUploading = uploading !== undefined
  const tell = useEffectEvent((is: boolean) => isUploadingCallback?.(is))
  useEffect(() => tell(isUploading), [isUploading])

  const stored = value && (uploaded?.url === value.url ? uploaded.photo.path : value.url)
  const uri = uploading?.path ?? stored ?? getImageUrl({asset_type_id: assetTypeId})

  function follow(photo?: DevicePhoto) {
    latest.current = photo
    setUploading(photo)
    onUnsentChange?.(undefined)
  }

  async function upload(photo: DevicePhoto) {
    addAsset.uploadPhoto()
    follow(photo)
    // Whatever becomes of it, another one may have been chosen meanwhile, or none.
    const isWanted = () => latest.current === photo
    try {
      const result = await uploadAssetPhoto(photo)
      if (!isWanted()) return
      setUploaded({photo, url: result.url})
      onChange(result)
    } catch (error) {
      logError('Asset photo', {error})
      if (!isWanted()) return
      dispatch(displayToast('Failed to upload image, try again.', 'error'))
      follow(undefined)
      onUnsentChange?.(photo)
      return
    }
    follow(undefined)
  }

  async function choose(source: 'camera' | 'library') {
    const [photo] = await pick(source, {limit: 1})
    if (!photo) return
    if (source === 'camera') addAsset.takePhoto()
    else addAsset.selectPhoto()
    menu.current?.setModalVisible(false)
    await upload(photo)
  }

  function remove() {
    addAsset.removePhoto()
    follow(undefined)
    onChange(undefined)
  }

  const canRemove = isUploading || value !== undefined || unsent !== undefined
  const removeColor = canRemove ? colors.error : colors.onSurfaceDisabled
  return (
    <View>
      <StyledView>
        <StyledTouchable onPress={() => setIsPreviewOpen(true)} accessibilityLabel="Photo of the asset">
          <StyledImage source={{uri}} accessibilityIgnoresInvertColors />
          <LoadingIndicator isVisible={isUploading} spinnerColor={colors.primary} />
        </StyledTouchable>
        <StyledIcon
          name="ri-camera-line"
          size={24}
          onPress={() => menu.current?.setModalVisible(true)}
          accessibilityLabel="Add a photo"
        />
      </StyledView>
      {unsent && (
        <Button style={CENTRED} contentStyle={TOUCHABLE} onPress={() => void upload(unsent)}>
          Upload the photo again
        </Button>
      )}
      <ImageViewer
        uris={[uri]}
        openIndex={isPreviewOpen ? 0 : undefined}
        onClose={() => setIsPreviewOpen(false)}
      />
      <ActionSheet title="Add a photo" setRef={menu}>
        <ListRow
          title="Select photo"
          leftIcon={<Icon name="ri-image-line" size={24} />}
          onPress={() => void choose('library')}
        />
        <ListRow
          title="Take photo"
          leftIcon={<Icon name="ri-camera-line" size={24} />}
          onPress={() => void choose('camera')}
        />
        <ListRow
          title="Remove photo"
          titleStyle={{color: removeColor}}
          leftIcon={<Icon name="ri-delete-bin-line" size={24} color={removeColor} />}
          chevron={false}
          onPress={canRemove ? remove : undefined}
          testID="remove-photo-button"
        />
      </ActionSheet>
    </View>
  )
}
