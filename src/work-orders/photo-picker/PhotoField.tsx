import {type RefObject, useEffect, useRef} from 'react'
import type {FlatList, ScrollView} from 'react-native'

import {colors} from '@/ui-kit/colors'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

import {AddImage} from './AddImage'
import {PhotoContainer} from './PhotoContainer'

type Props = {
  /** The form around this field. The field must be the last in it. */
  form: RefObject<ScrollView | null>
  photos: PhotoUploadFile[]
  onAdd: (photos: PhotoUploadFile[]) => void
  onRemove: (photo: PhotoUploadFile) => void
}

/** Lets the user add photos, and shows the chosen photos below. */
export function PhotoField({form, photos, onAdd, onRemove}: Props) {
  const chosen = useRef<FlatList>(null)
  const hasNew = useRef(false)
  useEffect(() => {
    if (!hasNew.current) return
    hasNew.current = false
    // New photos are at the end, often out of sight. Users who don't see them take them again.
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
