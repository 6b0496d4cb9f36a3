import {
  createContext,
  type PropsWithChildren,
  type ReactElement,
  type RefObject,
  use,
  useEffect,
  useEffectEvent,
  useReducer,
  useRef,
} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {refusalOf} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import {Icon} from '@/components/Icon'
import {useAuth} from '@/identity/useAuth'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {darkTheme} from '@/ui-kit/theme/themes'

import {discardPhotos, isDiscarded} from '../bringPhoto'
import {addLocalPhoto, createPhotoId, getLocalPhotos} from '../localPhotos'
import {recoverLostPhotos} from '../lostPhotos'
import type {WorkOrderUploadFile} from '../photoFiles'
import {showArrived} from '../showArrived'
import {useSnackbarContext} from '../SnackbarProvider'
import {getQueueState, mayGetThrough, pauseAfter, useNextTries} from '../useNextTries'
import {useUnsentWork} from '../useUnsentWork'
import {sendWaiting} from '../work-order-photos/useWorkOrderUploads'
import {
  getUploadsStatus,
  isOfTask,
  type WorkOrderPhotoUpload,
  workOrderPhotoUploadsReducer,
  type WorkOrderPhotoUploadStatus,
} from './taskPhotos'
import {uploadTaskPhoto} from './uploadTaskPhoto'

const {taskListPhotoUploads} = AnalyticsEventCatalog.events

/** A photo that the user has just taken or chosen for a task. */
export type NewTaskPhoto = WorkOrderUploadFile &
  Pick<TaskPhotoImage, 'taskId' | 'taskTypeId' | 'workOrderId' | 'taskName'>

type WorkOrderUploadsValue = {
  /** The sheet with all uploads. */
  bottomSheetModalRef: RefObject<ActionSheetHandle | null>
  uploads: WorkOrderPhotoUpload[]
  status: WorkOrderPhotoUploadStatus
  /**
   * Copies the photos to the device, and uploads them in the background. Resolves with the number of photos that were
   * copied. If the device is full, the rest is left out, and the caller must tell the user.
   */
  addPhotos: (photos: NewTaskPhoto[]) => Promise<number>
  retryUploads: (uploads: WorkOrderPhotoUpload[]) => void
  clearUploads: () => Promise<void>
}

const WorkOrderUploadsContext = createContext<WorkOrderUploadsValue | null>(null)

export function useWorkOrderUploadsContext() {
  const context = use(WorkOrderUploadsContext)
  if (!context) throw new Error('useWorkOrderUploadsContext must be used within a WorkOrderUploadsProvider')
  return context
}

const WARNING = <Icon name="ri-error-warning-line" size={30} color={darkTheme.colors.error} />

const joinTasks = (images: TaskPhotoImage[]) => images.map(({taskId}) => taskId).join(',')
const joinWorkOrders = (images: TaskPhotoImage[]) =>
  [...new Set(images.map(({workOrderId}) => workOrderId))].join(',')

/** Resolves with the photos of this user that wait on this device. Tries again until the device can read them. */
async function findWaiting(userId: number) {
  await recoverLostPhotos().catch(error => logError('Photos taken as the last run ended', {error}))
  for (let tries = 0; ; tries++) {
    try {
      return await getLocalPhotos(userId)
    } catch (error) {
      logError('Photos of the last run', {error})
    }
    await new Promise(resolve => setTimeout(resolve, pauseAfter(tries)))
  }
}

/** Uploads the photos of tasks in the background, on every screen. After a restart of the app, it continues. */
export function WorkOrderUploadsProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const userId = useAuth().user?.user_id
  const {showSnackbar} = useSnackbarContext()
  const bottomSheetModalRef: WorkOrderUploadsValue['bottomSheetModalRef'] = useRef(null)
  const [uploads, change] = useReducer(workOrderPhotoUploadsReducer, [])

  const notify = (text: string, label: string, icon?: ReactElement) => {
    const action = {label, onPress: () => bottomSheetModalRef.current?.setModalVisible(true)}
    showSnackbar({text, icon, snackbarProps: {action}})
  }

  const outdated = useRef(new Set<number>())

  async function upload(
    image: TaskPhotoImage,
    {logAs = 'Task List Photo Upload Failure', isSilent = false} = {},
  ) {
    const {taskId, workOrderId} = image
    change({type: 'ADD_PHOTO', image})
    try {
      const uri = (await uploadTaskPhoto(image)) ?? image.uri
      outdated.current.add(workOrderId)
      change({type: 'UPDATE_STATUS', image: {...image, uri}, status: 'success'})
    } catch (error) {
      const isRefused = isRefusal(error)
      change({type: 'UPDATE_STATUS', image, status: 'failed', isRefused, reason: refusalOf(error)})
      // A sign-out stops the uploads of its user. That is no failure.
      const isOwnerHere = KernelAuthentication.getUserId() === image.userId
      if (!isOwnerHere || isDiscarded(image)) return
      logError(logAs, {error, context: {taskId, userId}})
      const next = isRefused ? '' : ' Ambrel keeps trying.'
      if (!isSilent) notify(`There was an error uploading a photo.${next}`, 'View', WARNING)
    }
  }

  // When all photos of a work order have been uploaded, load it again, so that its tasks show them.
  useEffect(() => {
    for (const id of outdated.current) {
      const ofWorkOrder = uploads.filter(({image}) => image.workOrderId === id)
      if (ofWorkOrder.some(({status}) => status === 'uploading')) continue
      outdated.current.delete(id)
      void dispatch(showArrived(id)).then(() => change({type: 'SHOWN', uploads: ofWorkOrder}))
    }
  }, [uploads, dispatch])

  const resume = useEffectEvent((waiting: LocalPhoto[]) => {
    void dispatch(sendWaiting(waiting.filter(photo => !isOfTask(photo))))
    const images = waiting.filter(isOfTask)
    if (images.length === 0) return
    notify(`You have ${images.length} photos uploading.`, 'View Progress')
    taskListPhotoUploads.addCachedTaskListPhotos({
      number_of_photos: images.length,
      task_ids: joinTasks(images),
      work_order_ids: joinWorkOrders(images),
    })
    for (const image of images) void upload(image)
  })
  useEffect(() => {
    if (!userId) return
    let isHere = true
    void findWaiting(userId).then(waiting => isHere && resume(waiting))
    return () => void (isHere = false)
  }, [userId])
  useUnsentWork(userId)

  useNextTries(getQueueState(uploads), () => {
    for (const {image} of uploads.filter(mayGetThrough)) void upload(image, {isSilent: true})
  })

  async function addPhotos(added: NewTaskPhoto[]) {
    let kept = 0
    try {
      for (const photo of added) {
        void upload(await addLocalPhoto({...photo, id: createPhotoId(), userId: userId!}))
        kept++
      }
    } catch (error) {
      logError('Adding Photos to Cache Failed.', {error})
    }
    return kept
  }

  function retryUploads(failed: WorkOrderPhotoUpload[]) {
    const images = failed.map(({image}) => image)
    taskListPhotoUploads.touchRetryUploads({
      number_of_photos: images.length,
      task_id: joinTasks(images),
      work_order_id: joinWorkOrders(images),
    })
    for (const image of images) void upload(image, {logAs: 'Task List Photo Upload Failure on Retry'})
  }

  async function clearUploads() {
    taskListPhotoUploads.touchClearUploads({number_of_photos: uploads.length})
    change({type: 'CLEAR_UPLOADS'})
    await discardPhotos(uploads.map(({image}) => image))
  }

  return (
    <WorkOrderUploadsContext
      value={{
        bottomSheetModalRef,
        uploads,
        status: getUploadsStatus(uploads),
        addPhotos,
        retryUploads,
        clearUploads,
      }}
    >
      {children}
    </WorkOrderUploadsContext>
  )
}
