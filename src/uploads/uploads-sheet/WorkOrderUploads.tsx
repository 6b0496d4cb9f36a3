import type {Ref} from 'react'
import {StyleSheet, View} from 'react-native'
import {Button} from 'react-native-paper'

import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {askToConfirm} from '@/components/askToConfirm'
import {Notice} from '@/components/Notice'
import {useOneAtATime} from '@/components/useOneAtATime'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {getPhotosOfTask, groupByPlace} from '../uploadRules'
import {useWorkOrderUploadsContext} from '../WorkOrderUploadsProvider'
import {WorkOrderUpload} from './WorkOrderUpload'

const NO_TASK_PHOTOS_TO_UPLOAD_MESSAGE = 'There are no images being uploaded to this task.'
const NO_PHOTOS_TO_UPLOAD_MESSAGE = 'There are no images being uploaded.'

type Props = {
  setRef: Ref<ActionSheetHandle>
  /** Shows only the photos of this task. */
  task?: WorkOrderTaskItem
  openWorkOrder?: (workOrderId: number) => void
}

/** A sheet with all photos on their way to work orders and their tasks. */
export function WorkOrderUploads({setRef, task, openWorkOrder}: Props) {
  const {uploads, clearUploads} = useWorkOrderUploadsContext()
  const {run} = useOneAtATime()
  const shown = groupByPlace(task ? getPhotosOfTask(uploads, task) : uploads)

  async function askToClear() {
    const question = 'Are you sure you want to clear all uploads?'
    const message = 'This will remove all photos from the upload queue.'
    if (await askToConfirm(question, message, 'Clear')) await clearUploads()
  }

  return (
    <ActionSheet
      title="Work Order Uploads"
      setRef={setRef}
      isTall
      footer={
        !task &&
        uploads.length > 0 && (
          <Button
            mode="contained"
            style={styles.clear}
            contentStyle={styles.button}
            onPress={() => run(askToClear)}
            testID="work-order-uploads-clear-button"
          >
            Clear Uploads
          </Button>
        )
      }
    >
      <View testID="work-order-upload-list">
        {shown.map(({key, items}) => (
          <WorkOrderUpload
            key={key}
            items={items}
            onPress={openWorkOrder && (() => openWorkOrder(items[0].image.workOrderId))}
          />
        ))}
        {shown.length === 0 && (
          <Notice text={task ? NO_TASK_PHOTOS_TO_UPLOAD_MESSAGE : NO_PHOTOS_TO_UPLOAD_MESSAGE} />
        )}
      </View>
    </ActionSheet>
  )
}

const styles = StyleSheet.create({
  clear: {marginHorizontal: 16, marginTop: 16},
  button: {minHeight: MIN_TOUCH_SIZE},
})
