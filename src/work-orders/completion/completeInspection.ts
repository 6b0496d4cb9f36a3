import {refuse} from '@/api/request/ApiError'
import {getFormattedFailedItems} from '@/api/rules/taskListRules'
import {isOpenWorkOrder} from '@/api/rules/workOrderRules'
import {ignoreFailure} from '@/api/thunks/runRequest'
import {loadWorkOrder} from '@/api/thunks/workOrders'

import {COMPLETION_OBSTACLES} from '../completionGate'
import type {Completion} from './complete'
import {haveSameTasks, withTasks} from './failedItems'
import {type InspectionForm, toChanges, withItems} from './inspectionForm'
import {ASSET_WORK_ORDERS} from './useFetchAssetWOsQuery'

type Input = Pick<Completion, 'id' | 'currentLocation'> & {
  form: InspectionForm
  /** Updates the form after a colleague's changes. */
  setForm: (change: (current: InspectionForm) => InspectionForm) => void
}

/** Says how an inspection is closed with what the user has entered. */
export function toInspectionCompletion({id, form, setForm, currentLocation}: Input): Completion {
  return {
    id,
    name: `INSP-${id}`,
    changes: toChanges(form, id),
    check:
      ({workOrder, obstacle}, cache) =>
      async dispatch => {
        if (obstacle) refuse(COMPLETION_OBSTACLES[obstacle])
        const tasks = getFormattedFailedItems(workOrder.work_order_task_list_items)
        if (!haveSameTasks(form.items, tasks)) {
          setForm(current => withItems(current, withTasks(current.items, tasks)))
          refuse(`The failed tasks of INSP-${id} have changed. Please check them, then complete it again.`)
        }
        const {tiedTo} = form
        const parent = tiedTo ? await dispatch(loadWorkOrder(Number(tiedTo))).catch(ignoreFailure) : undefined
        if (parent && (!isOpenWorkOrder(parent) || parent.archived_date)) {
          setForm(current => ({...current, tiedTo: ''}))
          void cache.invalidateQueries({queryKey: [ASSET_WORK_ORDERS]}) // it must not be offered again
          refuse(`WO-${tiedTo} is not open any more. Complete INSP-${id} again to create a new work order.`)
        }
      },
    successText: `Inspection ${id} was successfully completed`,
    currentLocation,
  }
}
