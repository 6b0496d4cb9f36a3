import {useRef} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {logError} from '@/platform/logError'
import {PermissionRefused} from '@/platform/PermissionRefused'
import {photos as devicePhotos} from '@/platform/photos'
import type {DevicePhoto} from '@/platform/photos.types'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {cameraMap, type PhotoUploadFile} from '@/uploads/photoFiles'

import {PhotoContainer} from './PhotoContainer'
import {useCameraRoll} from './useCameraRoll'

type Props = {
  isVisible?: boolean
  selectedPhotos?: PhotoUploadFile[]
  addSelectedPhotos: (photos: PhotoUploadFile[]) => void
  removeSelectedPhoto: (photo: PhotoUploadFile) => void
  /** Photos from the camera or the library were added. */
  toggleAddImage?: () => void
}

/** Photos for a record that is about to be saved: from the camera, the library and the camera roll. */
export function AddImage({isVisible = false, ...props}: Props) {
  return isVisible ? <PhotoSources {...props} /> : null
}

const SOURCES = {
  camera: {
    label: 'Take photo',
    icon: 'camera',
    open: async () => [await devicePhotos.takePhoto()],
    log: 'Add Image Open Camera Error',
    broken: 'The camera could not take a photo. Please try again.',
  },
  library: {
    label: 'Choose photos',
    icon: 'images',
    open: () => devicePhotos.choosePhotos(),
    log: 'Add Image Open Picker Error',
    broken: 'The photos could not be added. Please try again.',
  },
} satisfies Record<string, {open: () => Promise<(DevicePhoto | undefined)[]>; [text: string]: unknown}>

const CAMERA_REFUSED = "Ambrel may not use the camera. You can allow it in your device's settings."

const ROLL_TEXTS = {
  refused: "Ambrel may not see your photos. You can allow it in your device's settings.",
  broken: 'The camera roll could not be read. Tap to try again.',
}

function PhotoSources({
  selectedPhotos = [],
  addSelectedPhotos,
  removeSelectedPhoto,
  toggleAddImage,
}: Omit<Props, 'isVisible'>) {
  const dispatch = useAppDispatch()
  const {text: ink} = useSurface()
  const roll = useCameraRoll()
  // A camera takes a moment to open, and a second press must not open another.
  const isPicking = useRef(false)

  const addFrom = async ({open, log, broken}: (typeof SOURCES)[keyof typeof SOURCES]) => {
    if (isPicking.current) return
    isPicking.current = true
    try {
      const picked = (await open()).filter(photo => photo !== undefined)
      if (picked.length === 0) return
      addSelectedPhotos(picked.map(cameraMap))
      toggleAddImage?.()
    } catch (error) {
      logError(log, {error})
      dispatch(displayToast(error instanceof PermissionRefused ? CAMERA_REFUSED : broken, 'error'))
    } finally {
      isPicking.current = false
    }
  }

  const textStyle = [styles.text, {color: ink}]
  return (
    <View style={styles.row}>
      {Object.values(SOURCES).map(source => (
        <Touchable
          key={source.icon}
          style={styles.button}
          onPress={() => addFrom(source)}
          accessibilityLabel={source.label}
        >
          <Icon name={source.icon} size={30} color={ink} />
        </Touchable>
      ))}
      <View style={styles.roll}>
        {roll.failure && roll.photos.length === 0 ? (
          <Touchable style={styles.button} onPress={roll.readMore}>
            <Text style={textStyle}>{ROLL_TEXTS[roll.failure]}</Text>
          </Touchable>
        ) : roll.hasPhotosInRoll ? (
          <PhotoContainer
            photos={roll.photos}
            selectedPhotos={selectedPhotos}
            addSelectedPhotos={addSelectedPhotos}
            removeSelectedPhoto={removeSelectedPhoto}
            paginatePhotos={roll.readMore}
            icon="check-circle"
            iconColor={colors.primary}
          />
        ) : (
          <Text style={textStyle}>No photos in camera roll</Text>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', paddingLeft: 6},
  button: {minWidth: 50, minHeight: 50, alignItems: 'center', justifyContent: 'center'},
  roll: {flex: 1},
  text: {fontSize: 14, textAlign: 'center'},
})
