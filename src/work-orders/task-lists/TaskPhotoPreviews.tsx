import {useState} from 'react'
import {Image, ScrollView, StyleSheet, useWindowDimensions, View} from 'react-native'
import {Text} from 'react-native-paper'

import {useDeleteTaskPhoto} from '@/api/queries/workOrders'
import {refusalOf} from '@/api/request/ApiError'
import {ignoreFailure} from '@/api/thunks/runRequest'
import type {WorkOrderTaskItem, WorkOrderTaskPhoto} from '@/api-types/workOrders'
import {askToConfirm} from '@/components/askToConfirm'
import {Icon} from '@/components/Icon'
import {ImageViewer} from '@/components/ImageViewer'
import {useOneAtATime} from '@/components/useOneAtATime'
import {dialogs} from '@/platform/dialogs'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {colors} from '@/ui-kit/colors'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {Modal} from '@/ui-kit/Modal'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'
import {useTaskListsContext} from '@/work-orders/task-lists/TaskListsContext'

const MARGIN = 5
const PADDING = 10
const WIDEST = 240

type Props = {
  task: WorkOrderTaskItem
  isVisible: boolean
  onCancel: () => void
  /** Opens the menu to add another photo. */
  openBottomSheet: () => void
}

/** Shows the photos that a task has on the server. */
export function TaskPhotoPreviews({isVisible, onCancel, ...props}: Props) {
  return (
    <Modal isVisible={isVisible} close={onCancel} title="Added Images">
      <Photos {...props} />
      <Modal.ActionButton title="Done" onPress={onCancel} />
    </Modal>
  )
}

function Photos({task: {photos}, openBottomSheet}: Pick<Props, 'task' | 'openBottomSheet'>) {
  const theme = useAppTheme()
  const {width} = useWindowDimensions()
  const [openIndex, setOpenIndex] = useState<number>()
  // A deleted photo leaves an empty place. If the others moved up, the next press could delete the wrong photo.
  const [places, setPlaces] = useState<number[]>([])
  const ids = photos.map(photo => photo.work_order_task_photo_id)
  const added = ids.filter(id => !places.includes(id))
  if (added.length > 0) setPlaces([...places, ...added])
  // Two photos fit side by side, on a tablet more.
  const side = Math.min(WIDEST, width / 2 - PADDING - 2 * MARGIN)
  const tile = {width: side, height: side, margin: MARGIN}

  return (
    <>
      <ScrollView contentContainerStyle={styles.grid}>
        {places.map(id => {
          const index = ids.indexOf(id)
          return (
            <View key={id} style={tile}>
              {index >= 0 && (
                <TaskPhoto photo={photos[index]} position={index + 1} onPress={() => setOpenIndex(index)} />
              )}
            </View>
          )
        })}
        <Touchable style={[tile, styles.add, {borderColor: theme.colors.outline}]} onPress={openBottomSheet}>
          <Icon name="ri-camera-2-fill" size={40} />
          <Text variant="bodyLarge">Add Image</Text>
        </Touchable>
      </ScrollView>
      <ImageViewer
        uris={photos.map(({url}) => url)}
        openIndex={openIndex}
        onClose={() => setOpenIndex(undefined)}
        counter="of"
      />
    </>
  )
}

type PhotoProps = {photo: WorkOrderTaskPhoto; position: number; onPress: () => void}

function TaskPhoto({photo, position, onPress}: PhotoProps) {
  const {workOrderId} = useTaskListsContext()
  const [isLoading, setIsLoading] = useState(true)
  const {run} = useOneAtATime()
  const taskPhotoId = photo.work_order_task_photo_id
  const {mutateAsync, isPending} = useDeleteTaskPhoto(
    {taskPhotoId, workOrderId},
    {
      onError: error =>
        void dialogs.ask(
          'Error',
          `There was an error deleting the photo. Please try again.\n${refusalOf(error) ?? ''}`,
          [{text: 'OK', style: 'cancel'}],
        ),
    },
  )

  async function askToDelete() {
    if (await askToConfirm('Delete Image', 'Are you sure you want to delete this image?', 'Delete'))
      await mutateAsync().catch(ignoreFailure)
  }

  return (
    <>
      <Touchable style={styles.fill} onPress={onPress} accessibilityLabel={`Photo ${position}`}>
        <Image
          source={{uri: photo.url}}
          style={styles.fill}
          onLoadEnd={() => setIsLoading(false)}
          accessibilityIgnoresInvertColors
        />
        {isLoading && <CentredSpinner color={colors.white} />}
      </Touchable>
      {!isPending && (
        <Icon
          name="ri-close-circle-fill"
          size={30}
          color={colors.negative}
          containerStyle={styles.remove}
          onPress={() => void run(askToDelete)}
          accessibilityLabel={`Delete photo ${position}`}
        />
      )}
      <LoadingIndicator isVisible={isPending} />
    </>
  )
}

const styles = StyleSheet.create({
  grid: {flexDirection: 'row', flexWrap: 'wrap', padding: PADDING},
  fill: {width: '100%', height: '100%', backgroundColor: colors.slate},
  add: {alignItems: 'center', justifyContent: 'center', gap: 8, borderWidth: 1, borderStyle: 'dashed'},
  remove: {position: 'absolute', top: 7, right: 7, borderRadius: 15, backgroundColor: colors.white},
})
