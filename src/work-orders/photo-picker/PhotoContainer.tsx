import {type Ref, useState} from 'react'
import {Dimensions, FlatList} from 'react-native'

import {isSamePhoto, type PhotoUploadFile} from '@/uploads/photoFiles'

import {Photo} from './Photo'

const MIN_COLUMNS = 3
const ROOM_BESIDE_PHOTOS = 35
// On a tablet a third of the window would hide the form around the photos.
const MAX_SIDE = 160

function measure() {
  const room = Dimensions.get('window').width - ROOM_BESIDE_PHOTOS
  const side = Math.min(MAX_SIDE, Math.round(room / MIN_COLUMNS))
  return {side, columns: Math.max(MIN_COLUMNS, Math.floor(room / side))}
}

type Props = {
  ref?: Ref<FlatList>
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
  /** Room at both ends of a row. */
  inset?: number
}

const doNothing = () => {}

/** Square photos, each of which can be chosen and put back. */
export function PhotoContainer({
  ref,
  photos,
  selectedPhotos = [],
  addSelectedPhotos = doNothing,
  removeSelectedPhoto = doNothing,
  paginatePhotos = doNothing,
  icon,
  iconColor,
  touchLocation,
  horizontal = true,
  inset = 0,
}: Props) {
  const [{side, columns}] = useState(measure)
  // The same photo may have been picked elsewhere: then it is that record which the caller holds.
  const findSelected = (photo: PhotoUploadFile) => selectedPhotos.find(other => isSamePhoto(photo, other))
  const toggle = (photo: PhotoUploadFile) => {
    const selected = findSelected(photo)
    if (selected) removeSelectedPhoto(selected)
    else addSelectedPhotos([photo])
  }

  return (
    <FlatList
      ref={ref}
      data={photos}
      extraData={selectedPhotos}
      keyExtractor={photo => photo.uri}
      renderItem={({item, index}) => (
        <Photo
          item={item}
          position={index + 1}
          selected={findSelected(item) !== undefined}
          onPress={toggle}
          icon={icon}
          iconColor={iconColor}
          touchLocation={touchLocation}
          style={{width: side, height: side}}
        />
      )}
      contentContainerStyle={{paddingHorizontal: inset}}
      horizontal={horizontal}
      numColumns={horizontal ? 1 : columns}
      keyboardShouldPersistTaps="handled"
      onEndReached={paginatePhotos}
    />
  )
}
