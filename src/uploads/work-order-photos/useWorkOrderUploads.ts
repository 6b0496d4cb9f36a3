import {useEffect} from 'react'

import type {LocalPhoto} from '@/api-types/uploads'
import {logError} from '@/platform/logError'
import {type StoreState, useAppDispatch, useAppSelector} from '@/store/hooks'
import {putPhotoUpload, removePhotoUploads} from '@/store/photoUploads'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

import {discardPhotos} from '../bringPhoto'
import {addLocalPhoto, createPhotoId, holdUnkept} from '../localPhotos'
import type {WorkOrderUploadFile} from '../photoFiles'
import {showArrived} from '../showArrived'
import {type PhotoSource, tellOfNoRoom} from '../tellOfNoRoom'
import {whatNext} from './describeUploads'
import {uploadFiles} from './uploadFiles'

/** The work orders that are shown now. They show failed uploads themselves, so there is no toast for them. */
const onScreen = new Set<number>()

const NO_ROOM_TITLE = 'No Room on This Device'
const NO_ROOM_TEXT =
  'Your photos could not be kept on this device. Leave Ambrel open until they are uploaded, or they will be lost.'

/**
 * Uploads files to a work order. Resolves when each file has arrived or failed, and the work order
 * shows those that have arrived.
 */
export const uploadToWorkOrder =
  (
    workOrderId: number,
    picked: WorkOrderUploadFile[],
    source: PhotoSource = 'library',
  ): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = Number(getState().auth.userId)
    let hasRoom = true
    const keep = (file: LocalPhoto) =>
      addLocalPhoto(file).catch(error => {
        // If there is no room for a copy, the original file can still be uploaded.
        logError('Files on the device', {error})
        hasRoom = false
        return holdUnkept(file)
      })
    const files = picked.map(file => ({...file, id: createPhotoId(), userId, workOrderId}))
    // Show them before the device has copied them. This may take a while, and users who see nothing pick them again.
    for (const file of files) dispatch(putPhotoUpload({file, status: 'uploading'}))
    const kept = await Promise.all(files.map(keep))
    // This is a thunk because thunks don't start after a sign-out: the question is not for the next user.
    if (!hasRoom) dispatch(() => void tellOfNoRoom(NO_ROOM_TITLE, NO_ROOM_TEXT, source, picked[0]))
    await dispatch(sendFiles(kept))
  }

/** Uploads files of one work order. `isRepeated` is for automatic tries: they show no error. */
const sendFiles =
  (files: LocalPhoto[], isRepeated = false): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const [{workOrderId}] = files
    await uploadFiles(files, (file, progress) => dispatch(putPhotoUpload({file, ...progress})))

    const {byId} = getState().photoUploads
    const failed = files.map(({id}) => byId[id]).filter(upload => upload?.status === 'error')
    if (failed.length > 0 && !isRepeated && !onScreen.has(workOrderId)) {
      const text = `Photos of Work Order ${workOrderId} could not be uploaded. ${whatNext(failed, 'Open it to try again.')}`
      dispatch(displayToast(text, 'error'))
    }
    if (failed.length < files.length) await dispatch(showFinished(workOrderId))
  }

/** Uploads files that wait on this device. They may belong to different work orders. */
export const sendWaiting =
  (files: LocalPhoto[], isRepeated?: boolean): AppThunk<Promise<unknown>> =>
  dispatch => {
    const ids = [...new Set(files.map(({workOrderId}) => workOrderId))]
    const ofWorkOrder = (id: number) => files.filter(({workOrderId}) => workOrderId === id)
    return Promise.all(ids.map(id => dispatch(sendFiles(ofWorkOrder(id), isRepeated))))
  }

type Uploads = StoreState['photoUploads']

const uploadsOf = ({byId}: Uploads, workOrderId: number) =>
  Object.values(byId).filter(({file}) => file.workOrderId === workOrderId)

/** Returns the failed files of a work order. Call it right before sending them: the app sends some by itself. */
const failedOf = (photoUploads: Uploads, workOrderId: number) =>
  uploadsOf(photoUploads, workOrderId).flatMap(({file, status}) => (status === 'error' ? [file] : []))

export const sendFailed =
  (workOrderId: number): AppThunk<Promise<unknown>> =>
  (dispatch, getState) =>
    dispatch(sendWaiting(failedOf(getState().photoUploads, workOrderId)))

export const discardUploads =
  (workOrderId: number, files: LocalPhoto[]): AppThunk =>
  dispatch => {
    void discardPhotos(files)
    dispatch(removePhotoUploads(files.map(({id}) => id)))
    // An earlier try may have reached the server.
    void dispatch(showFinished(workOrderId))
  }

/**
 * Loads a work order again, so that it shows its uploaded photos. If these are all photos of the list, the list is
 * emptied. Until then, it shows all.
 */
const showFinished =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const getUploads = () => uploadsOf(getState().photoUploads, workOrderId)
    const finished = getUploads().filter(({status}) => status === 'finished')
    await dispatch(showArrived(workOrderId))
    // Photos that have arrived during the load may be missing in its answer. They are loaded on their own.
    if (getUploads().every(upload => finished.includes(upload)))
      dispatch(removePhotoUploads(finished.map(({file}) => file.id)))
  }

/** Returns the uploads of a work order, and functions to change them. The uploads continue on every screen. */
export function useWorkOrderUploads({workOrderId}: {workOrderId: number}) {
  const dispatch = useAppDispatch()
  const photoUploads = useAppSelector(state => state.photoUploads)

  const isShown = useIsScreenShown()
  useEffect(() => {
    if (!isShown) return
    onScreen.add(workOrderId)
    return () => void onScreen.delete(workOrderId)
  }, [isShown, workOrderId])

  return {
    uploads: uploadsOf(photoUploads, workOrderId),
    uploadFiles: (files: WorkOrderUploadFile[], source: PhotoSource) =>
      dispatch(uploadToWorkOrder(workOrderId, files, source)),
    sendFailed: () => dispatch(sendFailed(workOrderId)),
    discard: (files: LocalPhoto[]) => dispatch(discardUploads(workOrderId, files)),
  }
}
