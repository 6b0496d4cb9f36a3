import {type Ref, useState} from 'react'
import {Dimensions, FlatList} from 'react-native'

import {isSamePhoto, type PhotoUploadFile} from '@/uploads/photoFiles'

import {Photo} from './Photo'

const MIN_COLUMNS = 3
const ROOM_BESIDE_PHOTOS = 35
// On a tablet, a third of the window would be too large: the photos would hide the form around them.
const MAX_SIDE = 160

function measure() {
  const room = Dimensions.get('window').width - ROOM_BESIDE_PHOTOS
  const side = Math.min(MAX_SIDE, Math.round(room / MIN_COLUMNS))
  return {side, columns: Math.max(MIN_COLUMNS, Math.floor(room / side))}
}

type Props = {
  ref?: Ref<FlatList>
  photos: PhotoUploadFile[]
  /** The photos that are shown as chosen. */
  selectedPhotos?: PhotoUploadFile[]
  addSelectedPhotos?: (photos: PhotoUploadFile[]) => void
  removeSelectedPhoto?: (photo: PhotoUploadFile) => void
  /** Called when the user reaches the end of the list. */
  paginatePhotos?: () => void
  icon?: string
  iconColor?: string
  touchLocation?: 'image' | 'icon'
  /** Shows one row that scrolls sideways, instead of a grid. */
  horizontal?: boolean
  /** The space at both ends of a row. */
  inset?: number
}

const doNothing = () => {}

/** Shows square photos. A press chooses a photo or removes it. */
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
  // The caller may hold this photo as another record, if it was also picked in another place. Then
  // that record must be removed.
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
