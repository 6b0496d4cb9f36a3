import {colors} from '@/ui-kit/colors'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

import {AddImage} from './AddImage'
import {PhotoContainer} from './PhotoContainer'

type Props = {
  photos: PhotoUploadFile[]
  onAdd: (photos: PhotoUploadFile[]) => void
  onRemove: (photo: PhotoUploadFile) => void
}

/** Where photos come from, and below it those that were chosen. */
export const PhotoField = ({photos, onAdd, onRemove}: Props) => (
  <>
    <AddImage isVisible selectedPhotos={photos} addSelectedPhotos={onAdd} removeSelectedPhoto={onRemove} />
    <PhotoContainer
      photos={photos}
      selectedPhotos={photos}
      removeSelectedPhoto={onRemove}
      icon="times-circle"
      iconColor={colors.white}
      touchLocation="icon"
      inset={14}
    />
  </>
)
