import {useState} from 'react'
import {Dimensions, FlatList} from 'react-native'

import {isSamePhoto, type PhotoUploadFile} from '@/uploads/photoFiles'

import {Photo} from './Photo'

const COLUMNS = 3
const ROOM_BESIDE_PHOTOS = 35

type Props = {
  photos: PhotoUploadFile[]
  /** Which of them count as chosen. */
  selectedPhotos?: PhotoUploadFile[]
  addSelectedPhotos?: (photos: PhotoUploadFile[]) => void
  removeSelectedPhoto?: (photo: PhotoUploadFile) => void
  /** The end of the list was reached. */
  paginatePhotos?: () => void
  icon?: string
  iconColor?: string
  touchLocation?: 'image' | 'icon'
  /** One row that scrolls sideways, else a grid. */
  horizontal?: boolean
}

const doNothing = () => {}

/** Square photos, each of which can be chosen and put back. */
export function PhotoContainer({
  photos,
  selectedPhotos = [],
  addSelectedPhotos = doNothing,
  removeSelectedPhoto = doNothing,
  paginatePhotos = doNothing,
  icon,
  iconColor,
  touchLocation,
  horizontal = true,
}: Props) {
  const [side] = useState(() => Math.round((Dimensions.get('window').width - ROOM_BESIDE_PHOTOS) / COLUMNS))
  // The same photo may have been picked elsewhere: then it is that record which the caller holds.
  const findSelected = (photo: PhotoUploadFile) => selectedPhotos.find(other => isSamePhoto(photo, other))
  const toggle = (photo: PhotoUploadFile) => {
    const selected = findSelected(photo)
    if (selected) removeSelectedPhoto(selected)
    else addSelectedPhotos([photo])
  }

  return (
    <FlatList
      data={photos}
      extraData={selectedPhotos}
      keyExtractor={photo => photo.uri}
      renderItem={({item}) => (
        <Photo
          item={item}
          selected={findSelected(item) !== undefined}
          onPress={toggle}
          icon={icon}
          iconColor={iconColor}
          touchLocation={touchLocation}
          style={{width: side, height: side}}
        />
      )}
      horizontal={horizontal}
      numColumns={horizontal ? 1 : COLUMNS}
      keyboardShouldPersistTaps="handled"
      onEndReached={paginatePhotos}
    />
  )
}
