import {type RefObject, useEffect, useRef} from 'react'
import type {FlatList, ScrollView} from 'react-native'

import {colors} from '@/ui-kit/colors'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

import {AddImage} from './AddImage'
import {PhotoContainer} from './PhotoContainer'

type Props = {
  /** It ends with this field. */
  form: RefObject<ScrollView | null>
  photos: PhotoUploadFile[]
  onAdd: (photos: PhotoUploadFile[]) => void
  onRemove: (photo: PhotoUploadFile) => void
}

/** Where photos come from, and below it those that were chosen. */
export function PhotoField({form, photos, onAdd, onRemove}: Props) {
  const chosen = useRef<FlatList>(null)
  const hasNew = useRef(false)
  useEffect(() => {
    if (!hasNew.current) return
    hasNew.current = false
    // They come last, often out of sight, and whoever misses them takes them once more.
    form.current?.scrollToEnd()
    chosen.current?.scrollToEnd()
  }, [form, photos])

  return (
    <>
      <AddImage
        isVisible
        selectedPhotos={photos}
        addSelectedPhotos={onAdd}
        removeSelectedPhoto={onRemove}
        toggleAddImage={() => {
          hasNew.current = true
        }}
      />
      <PhotoContainer
        ref={chosen}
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
}
