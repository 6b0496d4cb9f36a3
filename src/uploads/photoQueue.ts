import {refusalOf, isRefusal} from '@/api/request/ApiError'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {LocalPhoto, PhotoPlace, WorkOrderUploadFile} from '@/api-types/uploads'
import {logError} from '@/platform/logError'
import type {StoreState} from '@/store/hooks'
import {changePhotoUpload, type PhotoUpload, removePhotoUploads, startPhotoUpload} from '@/store/photoUploads'
import type {AppThunk} from '@/store/thunks'

import {addLocalPhoto, createPhotoId, holdUnkept, removeLocalPhotos} from './localPhotos'
import {storedNameIn} from './presignedUrls'
import {type PhotoSource, showStorageFullDialog} from './showStorageFullDialog'
import {releaseWhenShown, storedNamesOf, uploadPhoto} from './uploadPhoto'
import {isOfTask, placeKeyOf} from './uploadRules'
import {retryDelayMs} from './useAutoRetry'

/**
 * The upload queue: all photos on their way to work orders and their tasks. The store holds it. The device keeps a copy
 * of each photo, so that the next run of the app can continue.
 */

/** A photo that the user has just taken or chosen. */
export type NewPhoto = WorkOrderUploadFile & PhotoPlace

type Options = {
  /** Tells the user that a photo has failed. Automatic retries leave it out. */
  onFailure?: (isRefused: boolean) => void
  /** Only for the log. */
  isRetry?: boolean
}

/**
 * Copies photos to the device, and uploads them in the background. Resolves with the number of copies. If the device has
 * no room for all, this tells the user. A task's photo is then left out, but a work order's is sent from where it is.
 */
export const addPhotos =
  (picked: NewPhoto[], source: PhotoSource, options?: Options): AppThunk<Promise<number>> =>
  async (dispatch, getState) => {
    const userId = Number(getState().auth.userId)
    const images = picked.map(photo => ({...photo, id: createPhotoId(), userId}))
    // Show them before the device has copied them. This may take a while, and users who see nothing pick them again.
    for (const image of images) dispatch(startPhotoUpload(image))

    const add = async (image: LocalPhoto) => {
      const copy = await addLocalPhoto(image).catch(error =>
        logError('Adding Photos to Cache Failed.', {error}),
      )
      const kept = copy ?? (isOfTask(image) ? undefined : holdUnkept(image))
      if (kept) {
        dispatch(changePhotoUpload(image.id, {image: kept}))
        void dispatch(sendPhoto(kept, options))
      } else dispatch(removePhotoUploads([image.id]))
      return Boolean(copy)
    }
    const copied = (await Promise.all(images.map(add))).filter(Boolean).length
    // This is a thunk because thunks don't start after a sign-out: the question is not for the next user.
    if (copied < images.length) dispatch(() => void showStorageFullDialog(images, copied, source))
    return copied
  }

/** Uploads photos that wait: those of the last run, or failed ones. Resolves when each has arrived or failed. */
export const sendPhotos =
  (images: LocalPhoto[], options?: Options): AppThunk<Promise<unknown>> =>
  dispatch => {
    for (const image of images) dispatch(startPhotoUpload(image))
    return Promise.all(images.map(image => dispatch(sendPhoto(image, options))))
  }

const sendPhoto =
  (image: LocalPhoto, {onFailure, isRetry}: Options = {}): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const {id, workOrderId, userId} = image
    const change = (changes: Partial<PhotoUpload>) => dispatch(changePhotoUpload(id, changes))
    try {
      const url = await uploadPhoto(image, progress => change({progress}))
      change({status: 'processing', progress: 100})
      await releaseWhenShown(image)
      change({status: 'finished', image: {...image, uri: url ?? image.uri}})
    } catch (error) {
      const isRefused = isRefusal(error)
      change({status: 'error', isRefused, reason: refusalOf(error)})
      // If the user has discarded the photo or signed out, this is no failure.
      if (!getState().photoUploads.byId[id]) return
      const taskId = isOfTask(image) ? image.taskId : undefined
      const title = `${taskId ? 'Task List' : 'Work Order'} Photo Upload Failure${isRetry ? ' on Retry' : ''}`
      logError(title, {error, context: {workOrderId, taskId, userId}})
      onFailure?.(isRefused)
    }
    await dispatch(showArrived(workOrderId))
  }

/** Deletes photos from this device. A photo that is just being stored doesn't get to its work order any more. */
export const discardPhotos =
  (images: LocalPhoto[]): AppThunk<Promise<void>> =>
  async dispatch => {
    dispatch(removePhotoUploads(images.map(({id}) => id)))
    const removal = removeLocalPhotos(images)
    // A discarded photo may have arrived before, although its answer got lost.
    for (const id of new Set(images.map(({workOrderId}) => workOrderId)))
      void dispatch(reloadWorkOrder(id)).then(() => dispatch(showArrived(id)))
    await removal.catch(error => logError('Discarded photos stay on the device', {error}))
  }

const uploadsOf = ({photoUploads}: StoreState, workOrderId: number) =>
  Object.values(photoUploads.byId).filter(({image}) => image.workOrderId === workOrderId)

const storedNamesIn = ({workOrders}: StoreState, workOrderId: number) =>
  storedNamesOf(workOrders.byId[workOrderId] ?? {})

/**
 * When all uploads of a work order have ended, loads it again, so that it shows the photos that have arrived. These then
 * leave the queue, except beside failed photos of the same task.
 */
const showArrived =
  (workOrderId: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const getUploads = () => uploadsOf(getState(), workOrderId)
    const isUnderWay = ({status}: PhotoUpload) => status !== 'finished' && status !== 'error'
    if (getUploads().some(isUnderWay)) return
    const arrived = getUploads().filter(({status}) => status === 'finished')
    const shown = storedNamesIn(getState(), workOrderId)
    if (arrived.some(({image}) => !shown.includes(storedNameIn(image.uri))))
      await dispatch(reloadWorkOrder(workOrderId))

    const unfinished = getUploads().filter(({status}) => status !== 'finished')
    const keptPlaces = unfinished.map(({image}) => placeKeyOf(image))
    const leaving = arrived.filter(({image}) => !keptPlaces.includes(placeKeyOf(image)))
    dispatch(removePhotoUploads(leaving.map(({image}) => image.id)))
  }

/** The newest reload of each work order. The older ones leave the rest to it. */
const newestReloads = new Map<number, Promise<void>>()

/**
 * Loads a work order until the store holds what has arrived there. Users take a missing photo again, so this ends only
 * when the work order is loaded, the server refuses, or the user signs out. It shows no error, because users would think
 * that the photos had not arrived.
 */
const reloadWorkOrder =
  (workOrderId: number): AppThunk<Promise<void>> =>
  (dispatch, getState) => {
    const reload = async (): Promise<void> => {
      for (let tries = 0; ; tries++) {
        let delay = retryDelayMs(tries)
        try {
          const loaded = await dispatch(loadWorkOrder(workOrderId))
          const shown = storedNamesIn(getState(), workOrderId)
          if (storedNamesOf(loaded).every(name => shown.includes(name))) return
          // The user has changed the work order during the load, so the store has ignored the answer. They may go on with
          // that for long, and the line may be slow.
          delay /= 30
        } catch (error) {
          logError('Arrived photos', {error, context: {workOrderId}})
          if (isRefusal(error)) return
        }
        await new Promise(resolve => setTimeout(resolve, delay))
        const newest = newestReloads.get(workOrderId)
        if (newest !== own) return newest
      }
    }
    const own = reload()
    newestReloads.set(workOrderId, own)
    return own
  }
