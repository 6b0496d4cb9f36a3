import {removeLeftBehind} from '@/store/leftBehind'
import {putTaskEntry} from '@/store/taskEntries'
import type {AppThunk} from '@/store/thunks'
import {NOT_SAVED} from '@/work-orders/task-lists/taskEntries'

import {uploadToWorkOrder} from './useWorkOrderUploads'

/** Goes on with what the user had not sent yet when they left. Texts wait for another try of theirs. */
export const takeUpLeftBehind =
  (userId: number): AppThunk =>
  (dispatch, getState) => {
    const unsent = getState().leftBehind.byUser[userId]
    if (!unsent) return
    dispatch(removeLeftBehind(userId))
    for (const [key, entry] of Object.entries(unsent.texts))
      dispatch(putTaskEntry(key, {...entry, status: 'failed', reason: NOT_SAVED}))

    const workOrderIds = new Set(unsent.photos.map(({workOrderId}) => workOrderId))
    for (const id of workOrderIds) {
      const files = unsent.photos.filter(({workOrderId}) => workOrderId === id).map(({file}) => file)
      void dispatch(uploadToWorkOrder(id, files))
    }
  }
