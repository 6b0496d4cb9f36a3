import {getFormattedFailedItems} from '@/api/rules/taskListRules'
import {isOpenWorkOrder} from '@/api/rules/workOrderRules'
import {isReported} from '@/api/thunks/follow'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {AppThunk} from '@/store/thunks'

import {COMPLETION_OBSTACLES} from '../completionGate'
import {complete, refuse, type Tools} from './complete'
import {type CompletionForm, type InspectionChanges, toChanges, withItems} from './completionForm'
import {haveSameTasks, withTasks} from './failedItems'
import {ASSET_WORK_ORDERS} from './useFetchAssetWOsQuery'

type Completion = Tools<InspectionChanges> & {
  id: number
  form: CompletionForm
  /** Updates the form after a colleague's changes. */
  setForm: (change: (current: CompletionForm) => CompletionForm) => void
  currentLocation: {latitude?: number; longitude?: number}
}

/** Closes an inspection. Resolves with true if the form can be closed. If not, the user has been told why. */
export const completeInspection =
  ({id, form, setForm, ...completion}: Completion): AppThunk<Promise<boolean>> =>
  dispatch =>
    dispatch(
      complete({
        ...completion,
        id,
        name: `INSP-${id}`,
        changes: toChanges(form, id),
        async check({workOrder, obstacle}) {
          if (obstacle) refuse(COMPLETION_OBSTACLES[obstacle])
          const tasks = getFormattedFailedItems(workOrder.work_order_task_list_items)
          if (!haveSameTasks(form.items, tasks)) {
            setForm(current => withItems(current, withTasks(current.items, tasks)))
            refuse(`The failed tasks of INSP-${id} have changed. Please check them, then complete it again.`)
          }
          const {tiedTo} = form
          const parent = tiedTo ? await dispatch(loadWorkOrder(Number(tiedTo))).catch(isReported) : undefined
          if (parent && (!isOpenWorkOrder(parent) || parent.archived_date)) {
            setForm(current => ({...current, tiedTo: ''}))
            void completion.cache.invalidateQueries({queryKey: [ASSET_WORK_ORDERS]}) // it must not be offered again
            refuse(`WO-${tiedTo} is not open any more. Complete INSP-${id} again to create a new work order.`)
          }
        },
        successText: `Inspection ${id} was successfully completed`,
      }),
    )
