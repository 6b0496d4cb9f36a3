import {useEffect} from 'react'

import type {LocalPhoto} from '@/api-types/uploads'
import {logError} from '@/platform/logError'
import {type StoreState, useAppDispatch, useAppSelector} from '@/store/hooks'
import {type PhotoUpload, putPhotoUpload, removePhotoUploads} from '@/store/photoUploads'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

import {discardPhotos} from '../bringPhoto'
import {addLocalPhoto, createPhotoId, holdUnkept} from '../localPhotos'
import type {WorkOrderUploadFile} from '../photoFiles'
import {showArrived} from '../showArrived'
import {type PhotoSource, tellOfNoRoom} from '../tellOfNoRoom'
import {uploadFiles} from './uploadFiles'

/** The work orders on the screen. They tell themselves what has become of their photos. */
const onScreen = new Set<number>()

/** After what could not be uploaded. */
export const whatNext = (failed: Pick<PhotoUpload, 'isRefused'>[], tryAgain: string) =>
  failed.some(({isRefused}) => isRefused) ? tryAgain : 'Ambrel keeps trying.'

const NO_ROOM_TITLE = 'No Room on This Device'
const NO_ROOM_TEXT =
  'Your photos could not be kept on this device. Leave Ambrel open until they are uploaded, or they will be lost.'

/** Resolves once each file has come to an end, good or bad, and the work order shows those that have arrived. */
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
        // Without room for a copy it can still go from where it lies.
        logError('Files on the device', {error})
        hasRoom = false
        return holdUnkept(file)
      })
    const files = picked.map(file => ({...file, id: createPhotoId(), userId, workOrderId}))
    // At once: thirty photos take the device a while, and whoever sees nothing picks them again.
    for (const file of files) dispatch(putPhotoUpload({file, status: 'uploading'}))
    const kept = await Promise.all(files.map(keep))
    // As a thunk: after a sign-out, the next user is not asked.
    if (!hasRoom) dispatch(() => void tellOfNoRoom(NO_ROOM_TITLE, NO_ROOM_TEXT, source, picked[0]))
    await dispatch(sendFiles(kept))
  }

/** Those of one work order. */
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
    if (failed.length === files.length) return
    await dispatch(showArrived(workOrderId))
    dispatch(forgetStored(workOrderId))
  }

/** Goes on with files that wait on this device, whichever work orders they are for. */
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

/** Asked for at the last moment: a failed photo goes out again by itself, too. */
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
    dispatch(forgetStored(workOrderId))
  }

/** As long as one of them has failed, its list still tells of all. */
const forgetStored =
  (workOrderId: number): AppThunk =>
  (dispatch, getState) => {
    const uploads = uploadsOf(getState().photoUploads, workOrderId)
    if (uploads.every(({status}) => status === 'finished'))
      dispatch(removePhotoUploads(uploads.map(({file}) => file.id)))
  }

/** Photos and other files on their way to a work order: they go on whatever screen the user is on. */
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
