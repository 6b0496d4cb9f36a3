import type {QueryClient} from '@tanstack/react-query'

import {ApiError, explain} from '@/api/fetchAndValidate'
import {byKey} from '@/api/thunks/follow'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'

import {type FailedTask, getFormattedFailedItems} from '../taskListRules'
import {reloadLists} from '../useWorkOrderRows'
import type {closeOnce} from './closeOnce'
import {type CompletionForm, toChanges} from './completionForm'
import {haveSameTasks} from './failedItems'
import {leaveCompleted} from './leaveCompleted'
import {loadInspection} from './loadInspection'

/** Names the running operation: one that hangs must not hold up other inspections. */
export const completionKey = (id: number) => `updateInspection ${id}`

/** In place of the server, which takes whatever it is sent. */
const refuse = (reason: string) => {
  throw new ApiError(reason, 409, reason)
}

type Completion = {
  id: number
  form: CompletionForm
  close: ReturnType<typeof closeOnce>
  cache: QueryClient
  currentLocation: {latitude?: number; longitude?: number}
  /** They are others by now than those that the form shows. */
  onTasksChanged: (tasks: FailedTask[]) => void
}

/** Resolves to whether the form can be left. If not, the user has been told why. */
export const completeInspection =
  ({id, form, close, cache, currentLocation, onTasksChanged}: Completion): AppThunk<Promise<boolean>> =>
  async dispatch => {
    /** The user decides on what the screen shows. A colleague may have been faster. */
    const check = async () => {
      const {inspection, isFinished, obstacle} = await dispatch(loadInspection(id, cache))
      if (isFinished)
        refuse(`INSP-${id} has been completed in the meantime. What you entered here was not saved.`)
      if (obstacle) refuse(obstacle)

      const tasks = getFormattedFailedItems(inspection.work_order_task_list_items)
      if (haveSameTasks(form.items, tasks)) return
      onTasksChanged(tasks)
      refuse(`The failed tasks of INSP-${id} have changed. Please check them, then complete it again.`)
    }

    const showBusy = byKey(completionKey(id))
    dispatch(dismissToast())
    dispatch(showBusy(true))
    try {
      const {isOutdated = false} = await dispatch(close(toChanges(form, id), check))
      const done = isOutdated
        ? displayToast(
            `INSP-${id} was completed at your last try, without what you changed since.`,
            'warning',
          )
        : displayToast(`Inspection ${id} was successfully completed`, 'success')
      dispatch(done)
      void dispatch(leaveCompleted(id, `INSP-${id}`, currentLocation))
      reloadLists(cache)
      return !isOutdated
    } catch (error) {
      logError('completeInspection', {error, context: {workOrderId: id}})
      dispatch(displayToast(explain(error, `INSP-${id} could not be completed.`), 'error'))
      return false
    } finally {
      dispatch(showBusy(false))
    }
  }
