import {useEffect} from 'react'

import {NOT_SAVED, resendEntries} from '@/api/thunks/taskEntries'
import {useBackInReach} from '@/identity/useBackInReach'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {removeLeftBehind} from '@/store/leftBehind'
import {putTaskEntry, type TaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'

import {getQueueState, mayGetThrough, useNextTries} from './useNextTries'
import {sendWaiting} from './work-order-photos/useWorkOrderUploads'

const takeUpEntries =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    for (const [key, entry] of Object.entries(getState().leftBehind.byUser[userId])) {
      const typedSince: TaskEntry | undefined = getState().taskEntries.byKey[key]
      if (typedSince) continue
      // What was refused keeps its reason, and waits for its user.
      const reason = entry.status === 'failed' ? entry.reason : NOT_SAVED
      dispatch(putTaskEntry(key, {...entry, status: 'failed', reason}))
    }
    dispatch(removeLeftBehind(userId))
    dispatch(resendEntries())
  }

const resendPhotos = (): AppThunk => (dispatch, getState) => {
  const failed = Object.values(getState().photoUploads.byId).filter(mayGetThrough)
  const files = failed.map(({file}) => file)
  void dispatch(sendWaiting(files, true))
}

/** Goes on with the answers to tasks and the photos of work orders that could not be sent, whatever screen the user is on. */
export function useUnsentWork(userId?: number) {
  const dispatch = useAppDispatch()
  // At the start of the app the device may yield them later than the sign-in its user.
  const areEntriesLeft = useAppSelector(({leftBehind}) => Boolean(userId && leftBehind.byUser[userId]))
  useEffect(() => {
    if (userId && areEntriesLeft) dispatch(takeUpEntries(userId))
  }, [userId, areEntriesLeft, dispatch])
  useBackInReach(reason => dispatch(resendEntries(reason === 'foreground')))

  const photos = useAppSelector(({photoUploads}) => getQueueState(Object.values(photoUploads.byId)))
  useNextTries(photos, () => dispatch(resendPhotos()))
}
