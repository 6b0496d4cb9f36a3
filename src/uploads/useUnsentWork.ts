import {useEffect} from 'react'

import {useBackInReach} from '@/identity/useBackInReach'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {removeLeftBehind} from '@/store/leftBehind'
import type {PhotoUpload} from '@/store/photoUploads'
import {putTaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'
import {NOT_SAVED, resendTexts} from '@/api/thunks/taskEntries'

import {getKeptUploads} from './keptUploads'
import {recallStored} from './work-order-photos/uploadFiles'
import {uploadToWorkOrder} from './work-order-photos/useWorkOrderUploads'

const uploadAgain =
  (photos: PhotoUpload[]): AppThunk =>
  dispatch => {
    for (const id of new Set(photos.map(({workOrderId}) => workOrderId))) {
      const files = photos.filter(({workOrderId}) => workOrderId === id).map(({file}) => file)
      void dispatch(uploadToWorkOrder(id, files))
    }
  }

const takeUpLeftBehind =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    const unsent = getState().leftBehind.byUser[userId]
    if (!unsent) return
    dispatch(removeLeftBehind(userId))
    for (const [key, entry] of Object.entries(unsent.texts))
      dispatch(putTaskEntry(key, {...entry, status: 'failed', reason: NOT_SAVED}))
    dispatch(resendTexts())
    dispatch(uploadAgain(unsent.photos))
  }

/** Photos of an earlier run of the app. */
const takeUpKept =
  (userId: number): AppThunk<Promise<void>> =>
  async dispatch => {
    for (const {workOrderId, storedUrl, file} of await getKeptUploads(userId)) {
      if (storedUrl) recallStored(file, storedUrl)
      void dispatch(uploadToWorkOrder(workOrderId, [file]))
    }
  }

const resendPhotos = (): AppThunk => (dispatch, getState) => {
  const uploads = Object.values(getState().photoUploads.byUri)
  dispatch(uploadAgain(uploads.filter(({status, isRefused}) => status === 'error' && !isRefused)))
}

/**
 * Goes on with what could not be sent: the texts of tasks and the photos of work orders, whatever screen the user is on.
 * Their time comes when the connection is back, and when the user is, after a sign-out.
 */
export function useUnsentWork(userId?: number) {
  const dispatch = useAppDispatch()
  // At the start of the app the device may be slower than the sign-in.
  const isLeft = useAppSelector(({leftBehind}) => Boolean(userId && leftBehind.byUser[userId]))
  useEffect(() => {
    if (userId && isLeft) dispatch(takeUpLeftBehind(userId))
  }, [userId, isLeft, dispatch])
  useEffect(() => {
    if (userId) dispatch(takeUpKept(userId)).catch(error => logError('Photos of the last run', {error}))
  }, [userId, dispatch])
  useBackInReach(() => {
    dispatch(resendTexts())
    dispatch(resendPhotos())
  })
}
