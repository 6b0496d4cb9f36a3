import {useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {Icon} from '@/components/Icon'
import {ListRow} from '@/components/ListRow'
import {useNetworkStatus} from '@/components/useNetworkStatus'
import type {DevicePhoto} from '@/platform/photos.types'
import {ActionSheet, type ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'
import {workOrdersCameraMap} from '@/uploads/photoFiles'
import {useSnackbarContext} from '@/uploads/SnackbarProvider'
import {getPhotosOfTask} from '@/uploads/uploadRules'
import {WorkOrderUploads} from '@/uploads/uploads-sheet/WorkOrderUploads'
import {usePhotoPicker} from '@/uploads/usePhotoPicker'
import {useWorkOrderUploadsContext} from '@/uploads/WorkOrderUploadsProvider'
import {useTaskListsContext} from '@/work-orders/task-lists/TaskListsContext'

import {TaskPhotoPreviews} from './TaskPhotoPreviews'
import {useIsPhotoMissing} from './useIsPhotoMissing'

const {taskListPhotoUploads} = AnalyticsEventCatalog.events

const MOST_AT_ONCE = 20

/** Shows how many photos a task has, and how many are being uploaded. Lets the user add photos. */
export function TaskFooterPhotoUpload({task}: {task: WorkOrderTaskItem}) {
  const {colors} = useAppTheme()
  const {workOrderId} = useTaskListsContext()
  const {uploads, addPhotos} = useWorkOrderUploadsContext()
  const {showSnackbar, hideSnackbar} = useSnackbarContext()
  const {isLowConnection} = useNetworkStatus()
  const pick = usePhotoPicker()
  const sourceSheet = useRef<ActionSheetHandle>(null)
  const uploadsSheet = useRef<ActionSheetHandle>(null)
  const hasTold = useRef(false)
  const [arePreviewsOpen, setArePreviewsOpen] = useState(false)

  const photoCount = task.photos.length
  const isPhotoMissing = useIsPhotoMissing(task)
  const own = getPhotosOfTask(uploads, task)
  const countOf = (wanted: string) => own.filter(({status}) => status === wanted).length
  // Count uploaded photos, too. On a bad connection, the task shows them late, and users would take them again.
  const progress = [
    {count: countOf('uploading'), label: 'uploading', color: colors.primary},
    {count: countOf('failed'), label: 'not uploaded', color: colors.error},
    {count: own.length, label: 'uploaded', color: colors.primary},
  ].find(({count}) => count > 0)

  const openUploads = () => {
    taskListPhotoUploads.touchTaskUploads({work_order_id: workOrderId, task_id: task.id})
    uploadsSheet.current?.setModalVisible(true)
  }
  const chooseSource = () => {
    setArePreviewsOpen(false)
    sourceSheet.current?.setModalVisible(true)
  }
  const openPhotos = () => (photoCount > 0 ? setArePreviewsOpen(true) : chooseSource())

  const place = {
    workOrderId,
    taskId: task.id,
    taskTypeId: task.task_type_id,
    taskName: task.display_name,
  }
  async function addFrom(source: 'camera' | 'library') {
    const options = {quality: isLowConnection ? 0.4 : 0.7, limit: MOST_AT_ONCE, place}
    const picked = await pick(source, options)
    if (picked.length > 0) await add(picked, source)
  }

  async function add(picked: DevicePhoto[], source: 'camera' | 'library') {
    // Show this first. If a photo fails at once, the message about the failure must replace this one.
    if (!hasTold.current)
      showSnackbar({
        text: 'Photos are uploading in the background',
        snackbarProps: {action: {label: 'View', onPress: openUploads}},
      })
    hasTold.current = true

    const kept = await addPhotos(
      picked.map(photo => ({...workOrdersCameraMap(photo), ...place})),
      source,
    )
    sourceSheet.current?.setModalVisible(false)
    if (kept < picked.length) return hideSnackbar()

    taskListPhotoUploads.addTaskListPhotos({
      work_order_id: workOrderId,
      task_id: task.id,
      number_of_photos: kept,
      picker_type: source,
    })
  }

  return (
    <View style={styles.row}>
      {progress && (
        <Touchable style={styles.touchable} onPress={openUploads}>
          <Text style={[styles.text, {color: progress.color}]}>
            {progress.count} {progress.label}
          </Text>
        </Touchable>
      )}
      {photoCount > 0 && <Text style={[styles.text, {color: colors.onSurface}]}>{photoCount}</Text>}
      {isPhotoMissing && (
        <Icon
          name="ri-error-warning-line"
          size={25}
          color={colors.error}
          containerStyle={styles.touchable}
          onPress={openPhotos}
          accessibilityLabel="Photo required"
        />
      )}
      <Icon
        name="ri-camera-2-fill"
        size={30}
        color={isPhotoMissing ? colors.error : photoCount > 0 ? colors.primary : colors.onSurface}
        containerStyle={styles.touchable}
        onPress={openPhotos}
        accessibilityLabel={photoCount > 0 ? `Photos (${photoCount})` : 'Add photo'}
      />
      <ActionSheet title="Add Image" setRef={sourceSheet}>
        <ListRow
          title="Take photo"
          leftIcon={<Icon name="ri-camera-line" size={24} />}
          onPress={() => void addFrom('camera')}
        />
        <ListRow
          title="Select from library"
          leftIcon={<Icon name="ri-image-line" size={24} />}
          onPress={() => void addFrom('library')}
        />
        <ListRow
          title="Cancel"
          leftIcon={<Icon name="ri-close-line" size={24} />}
          chevron={false}
          onPress={() => sourceSheet.current?.setModalVisible(false)}
        />
      </ActionSheet>
      <WorkOrderUploads setRef={uploadsSheet} task={task} />
      <TaskPhotoPreviews
        task={task}
        isVisible={arePreviewsOpen}
        onCancel={() => setArePreviewsOpen(false)}
        openBottomSheet={chooseSource}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 4, marginLeft: 'auto'},
  touchable: {
    minWidth: MIN_TOUCH_SIZE,
    minHeight: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: {...typography.textS, ...typography.semiBold},
})
