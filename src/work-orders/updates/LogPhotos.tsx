import {type Ref, useImperativeHandle, useRef, useState} from 'react'
import {StyleSheet} from 'react-native'

import {ImageViewer} from '@/components/ImageViewer'
import {useAppSelector} from '@/store/hooks'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {Button} from '@/ui-kit/Button'

import {ImageActionSheet} from './ImageActionSheet'
import type {LogPhoto} from './updateLog'

export type LogPhotosHandle = {
  /** Shows the photos on the whole screen, starting with the photo at this index. */
  open: (photos: LogPhoto[], index: number, workOrderId: number) => void
  offerToDelete: (photo: LogPhoto, workOrderId: number) => void
}

type Props = {
  ref: Ref<LogPhotosHandle>
  /** Whether the log still has this photo. */
  isHeld: (photo: LogPhoto) => boolean
}

/**
 * Opens and deletes the photos of a log. This can't be part of the rows, because rows disappear while the user scrolls.
 */
export function LogPhotos({ref, isHeld}: Props) {
  const userId = useAppSelector(({auth}) => auth.user.user_id)
  const sheet = useRef<ActionSheetHandle>(null)
  const [opened, setOpened] = useState({photos: [] as LogPhoto[], workOrderId: 0})
  const [openIndex, setOpenIndex] = useState<number>()
  const [toDelete, setToDelete] = useState<{image: LogPhoto; workOrderId: number}>()

  const offerToDelete = (image: LogPhoto, workOrderId: number) => {
    setToDelete({image, workOrderId})
    sheet.current?.setModalVisible(true)
  }
  useImperativeHandle(ref, () => ({
    offerToDelete,
    open(photos, index, workOrderId) {
      setOpened({photos, workOrderId})
      setOpenIndex(index)
    },
  }))

  const photos = opened.photos.filter(isHeld)
  return (
    <>
      <ImageViewer
        uris={photos.map(({image_url = ''}) => image_url)}
        openIndex={openIndex}
        onClose={() => setOpenIndex(undefined)}
        counter="/"
        renderFooter={index =>
          photos[index]?.creator?.user_id === userId && (
            <Button
              title="Delete"
              buttonType="negative"
              containerStyle={styles.delete}
              onPress={() => offerToDelete(photos[index], opened.workOrderId)}
            />
          )
        }
      />
      <ImageActionSheet setRef={sheet} {...toDelete} close={() => sheet.current?.setModalVisible(false)} />
    </>
  )
}

const styles = StyleSheet.create({delete: {alignSelf: 'center', minWidth: 120, margin: 10}})
