import type {Ref} from 'react'
import {StyleSheet, View} from 'react-native'

import {deleteFile, removeImage} from '@/api/thunks/workOrders'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {Button} from '@/ui-kit/Button'

import type {LogPhoto} from './updateLog'

type Props = {
  setRef: Ref<ActionSheetHandle>
  /** The photo that the sheet is opened for. */
  image?: LogPhoto
  workOrderId?: number
  close: () => void
}

/** Lets users delete a photo that they have uploaded. */
export function ImageActionSheet({setRef, image, workOrderId = 0, close}: Props) {
  const dispatch = useAppDispatch()
  const {isRunning: isDeleting, run} = useOneAtATime()

  const remove = async () => {
    if (!image) return
    await dispatch(
      'fileUrl' in image
        ? deleteFile(image.id, workOrderId, false)
        : removeImage(workOrderId, image.id, false),
    )
    close()
  }

  return (
    <ActionSheet title="Photo" setRef={setRef}>
      <View style={styles.ways}>
        <Button
          title="Delete"
          buttonType="negative"
          outline
          disabled={isDeleting}
          pending={isDeleting}
          onPress={() => run(remove)}
        />
        <Button title="Cancel" buttonType="text" onPress={close} />
      </View>
    </ActionSheet>
  )
}

const styles = StyleSheet.create({ways: {gap: 10, padding: 16}})
