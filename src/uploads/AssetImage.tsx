import {useRef, useState} from 'react'
import {Image, View} from 'react-native'
import {Button} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getImageUrl} from '@/api/rules/getImageUrl'
import type {ASSET_TYPE_ID} from '@/api-types/ids'
import {Icon} from '@/components/Icon'
import {ImageViewer} from '@/components/ImageViewer'
import {ListRow} from '@/components/ListRow'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable, TOUCHABLE} from '@/ui-kit/Touchable'

import type {AssetPhoto} from './uploadAssetPhoto'
import type {AssetPhotoUpload} from './useAssetPhoto'
import {usePhotoPicker} from './usePhotoPicker'

const {addAsset} = AnalyticsEventCatalog.events

const SIDE = 116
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
  /** Decides which picture is shown while there is no photo. */
  assetTypeId?: ASSET_TYPE_ID
  value?: AssetPhoto
  photo: AssetPhotoUpload
}

/** The photo of a new machine. It is uploaded as soon as it is chosen. */
export function AssetImage({assetTypeId, value, photo}: Props) {
  const {colors} = useAppTheme()
  const pick = usePhotoPicker()
  const menu = useRef<ActionSheetHandle>(null)
  const [isPreviewOpen, setIsPreviewOpen] = useState(false)

  const {uploading, unsent, uploaded, upload, remove} = photo
  const isUploading = uploading !== undefined
  const stored = value && (uploaded?.url === value.url ? uploaded.photo.path : value.url)
  const uri = uploading?.path ?? stored ?? getImageUrl({asset_type_id: assetTypeId})

  async function choose(source: 'camera' | 'library') {
    const [picked] = await pick(source, {limit: 1})
    if (!picked) return
    if (source === 'camera') addAsset.takePhoto()
    else addAsset.selectPhoto()
    menu.current?.setModalVisible(false)
    await upload(picked)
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
