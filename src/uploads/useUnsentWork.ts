import {useEffect} from 'react'

import {sendEntries, takeUpEntries} from '@/api/thunks/taskEntries'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'

import {getQueueState, mayGetThrough, useNextTries} from './useNextTries'
import {sendWaiting} from './work-order-photos/useWorkOrderUploads'

const resendPhotos = (): AppThunk => (dispatch, getState) => {
  const failed = Object.values(getState().photoUploads.byId).filter(mayGetThrough)
  const files = failed.map(({file}) => file)
  void dispatch(sendWaiting(files, true))
}

/** Sends answers to tasks and photos of work orders again if they could not be sent. It works on every screen. */
export function useUnsentWork(userId?: number) {
  const dispatch = useAppDispatch()
  // When the app starts, the user may be known before the device has read the saved answers.
  const areEntriesLeft = useAppSelector(({leftBehind}) => Boolean(userId && leftBehind.byUser[userId]))
  useEffect(() => {
    if (userId && areEntriesLeft) dispatch(takeUpEntries(userId))
  }, [userId, areEntriesLeft, dispatch])
  const answers = useAppSelector(({taskEntries}) => {
    const delayed = Object.values(taskEntries.byKey).filter(({isDelayed}) => isDelayed)
    if (delayed.some(({status}) => status === 'entered')) return 'failed'
    return delayed.length > 0 ? 'underway' : 'done'
  })
  useNextTries(answers, () => void dispatch(sendEntries()))

  const photos = useAppSelector(({photoUploads}) => getQueueState(Object.values(photoUploads.byId)))
  useNextTries(photos, () => dispatch(resendPhotos()))
}
