import {StyleSheet, Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {cameraMap, type PhotoUploadFile} from '@/uploads/photoFiles'
import {usePhotoPicker} from '@/uploads/usePhotoPicker'

import {PhotoContainer} from './PhotoContainer'
import {useCameraRoll} from './useCameraRoll'

type Props = {
  isVisible?: boolean
  selectedPhotos?: PhotoUploadFile[]
  addSelectedPhotos: (photos: PhotoUploadFile[]) => void
  removeSelectedPhoto: (photo: PhotoUploadFile) => void
  /** Called when photos from the camera or the library have been added. */
  toggleAddImage?: () => void
}

/** Lets the user add photos to a new record: from the camera, the library and the camera roll. */
export function AddImage({isVisible = false, ...props}: Props) {
  return isVisible ? <PhotoSources {...props} /> : null
}

const SOURCES = [
  {source: 'camera', label: 'Take photo', icon: 'camera'},
  {source: 'library', label: 'Choose photos', icon: 'images'},
] as const

const ROLL_TEXTS = {
  refused: "Ambrel is not allowed to see your photos. You can allow it in your device's settings.",
  broken: 'The camera roll could not be read. Tap to try again.',
}

function PhotoSources({
  selectedPhotos = [],
  addSelectedPhotos,
  removeSelectedPhoto,
  toggleAddImage,
}: Omit<Props, 'isVisible'>) {
  const {text: ink} = useSurface()
  const roll = useCameraRoll()
  const pick = usePhotoPicker()

  const addFrom = async (source: 'camera' | 'library') => {
    const picked = await pick(source)
    if (picked.length === 0) return
    addSelectedPhotos(picked.map(cameraMap))
    toggleAddImage?.()
  }

  const textStyle = [styles.text, {color: ink}]
  return (
    <View style={styles.row}>
      {SOURCES.map(({source, label, icon}) => (
        <Touchable
          key={source}
          style={styles.button}
          onPress={() => addFrom(source)}
          accessibilityLabel={label}
        >
          <Icon name={icon} size={30} color={ink} />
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
