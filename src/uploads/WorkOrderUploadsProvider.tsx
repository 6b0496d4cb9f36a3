import {
  createContext,
  type PropsWithChildren,
  type ReactElement,
  type RefObject,
  use,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {LocalPhoto} from '@/api-types/uploads'
import {Icon} from '@/components/Icon'
import {useAuth} from '@/identity/useAuth'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {PhotoUpload} from '@/store/photoUploads'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {darkTheme} from '@/ui-kit/theme/themes'

import {getLocalPhotos} from './localPhotos'
import {recoverLostPhotos} from './lostPhotos'
import {addPhotos, discardPhotos, type NewPhoto, sendPhotos} from './photoQueue'
import type {PhotoSource} from './showStorageFullDialog'
import {useSnackbarContext} from './SnackbarProvider'
import {
  getQueueState,
  getUploadsStatus,
  isOfTask,
  mayRetry,
  toPhotoUpload,
  type WorkOrderPhotoUpload,
  type WorkOrderPhotoUploadStatus,
} from './uploadRules'
import {retryDelayMs, useAutoRetry} from './useAutoRetry'

const {taskListPhotoUploads} = AnalyticsEventCatalog.events

type WorkOrderUploadsValue = {
  /** The sheet with all uploads. */
  bottomSheetModalRef: RefObject<ActionSheetHandle | null>
  /** All photos on their way to work orders and tasks. */
  uploads: WorkOrderPhotoUpload[]
  status: WorkOrderPhotoUploadStatus
  /**
   * Copies the photos to the device, and uploads them in the background. Resolves with the number of photos that were
   * copied. If the device is full, the user has been told.
   */
  addPhotos: (photos: NewPhoto[], source: PhotoSource) => Promise<number>
  retryUploads: (uploads: Pick<WorkOrderPhotoUpload, 'image'>[]) => void
  clearUploads: () => Promise<void>
}

const WorkOrderUploadsContext = createContext<WorkOrderUploadsValue | null>(null)

export function useWorkOrderUploadsContext() {
  const context = use(WorkOrderUploadsContext)
  if (!context) throw new Error('useWorkOrderUploadsContext must be used within a WorkOrderUploadsProvider')
  return context
}

const WARNING = <Icon name="ri-error-warning-line" size={30} color={darkTheme.colors.error} />

const joinTasks = (images: LocalPhoto[]) =>
  images
    .filter(isOfTask)
    .map(({taskId}) => taskId)
    .join(',')
const joinWorkOrders = (images: LocalPhoto[]) =>
  [...new Set(images.map(({workOrderId}) => workOrderId))].join(',')

/** Ignores the progress: it changes many times a second, and only the list of a work order's photos shows it. */
const areAlike = (some: PhotoUpload[], others: PhotoUpload[]) =>
  some.length === others.length &&
  some.every(({image, status}, index) => image === others[index].image && status === others[index].status)

/** Resolves with the photos of this user that wait on this device. Tries again until the device can read them. */
async function findWaiting(userId: number) {
  await recoverLostPhotos().catch(error => logError('Photos taken as the last run ended', {error}))
  for (let tries = 0; ; tries++) {
    try {
      return await getLocalPhotos(userId)
    } catch (error) {
      logError('Photos of the last run', {error})
    }
    await new Promise(resolve => setTimeout(resolve, retryDelayMs(tries)))
  }
}

/** Keeps the upload queue going in the background, on every screen. After a restart of the app, it continues. */
export function WorkOrderUploadsProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const userId = useAuth().user?.user_id
  const {showSnackbar} = useSnackbarContext()
  const bottomSheetModalRef: WorkOrderUploadsValue['bottomSheetModalRef'] = useRef(null)
  const uploads = useAppSelector(({photoUploads}) => Object.values(photoUploads.byId), areAlike).map(
    toPhotoUpload,
  )

  const notify = (text: string, label: string, icon?: ReactElement) => {
    const action = {label, onPress: () => bottomSheetModalRef.current?.setModalVisible(true)}
    showSnackbar({text, icon, snackbarProps: {action}})
  }
  const onFailure = (isRefused: boolean) => {
    const next = isRefused ? '' : ' Ambrel keeps trying.'
    notify(`There was an error uploading a photo.${next}`, 'View', WARNING)
  }

  const resume = useEffectEvent((waiting: LocalPhoto[]) => {
    if (waiting.length === 0) return
    notify(`You have ${waiting.length} photos uploading.`, 'View Progress')
    taskListPhotoUploads.addCachedTaskListPhotos({
      number_of_photos: waiting.length,
      task_ids: joinTasks(waiting),
      work_order_ids: joinWorkOrders(waiting),
    })
    void dispatch(sendPhotos(waiting, {onFailure}))
  })
  useEffect(() => {
    if (!userId) return
    let isHere = true
    void findWaiting(userId).then(waiting => isHere && resume(waiting))
    return () => void (isHere = false)
  }, [userId])

  useAutoRetry(getQueueState(uploads), () => {
    void dispatch(sendPhotos(uploads.filter(mayRetry).map(({image}) => image)))
  })

  function retryUploads(failed: Pick<WorkOrderPhotoUpload, 'image'>[]) {
    const images = failed.map(({image}) => image)
    taskListPhotoUploads.touchRetryUploads({
      number_of_photos: images.length,
      task_id: joinTasks(images),
      work_order_id: joinWorkOrders(images),
    })
    void dispatch(sendPhotos(images, {onFailure, isRetry: true}))
  }

  function clearUploads() {
    taskListPhotoUploads.touchClearUploads({number_of_photos: uploads.length})
    return dispatch(discardPhotos(uploads.map(({image}) => image)))
  }

  return (
    <WorkOrderUploadsContext
      value={{
        bottomSheetModalRef,
        uploads,
        status: getUploadsStatus(uploads),
        addPhotos: (photos, source) => dispatch(addPhotos(photos, source, {onFailure})),
        retryUploads,
        clearUploads,
      }}
    >
      {children}
    </WorkOrderUploadsContext>
  )
}
