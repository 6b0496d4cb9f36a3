import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {updateWorkOrder} from '@/api/queries/workOrders'
import {sendOrFind} from '@/api/request/sendOnce'
import {withFileUrls} from '@/api/resources/workOrders'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {addNote, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder, WorkOrderNote} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {COMPLETION_OBSTACLES} from '../completionGate'
import {complete, refuse, type Tools} from './complete'
import {toWorkOrderChanges, type WorkOrderChanges, type WorkOrderCompletion} from './workOrderCompletion'

const {touchCompleteWorkOrder} = AnalyticsEventCatalog.events.workOrders

export const closeWorkOrder =
  (id: number, changes: WorkOrderChanges): AppThunk<Promise<WorkOrder>> =>
  async () =>
    withFileUrls(await updateWorkOrder(id, changes))

const holds = (notes: WorkOrderNote[], text: string) => notes.some(({note}) => note?.trim() === text)

export type AddNoteOnce = ReturnType<typeof addNoteOnce>

/** Makes a thunk that adds a note, unless an earlier try has already added it. */
export function addNoteOnce(id: number) {
  let added: string | undefined
  return (text: string, notes: WorkOrderNote[]): AppThunk<Promise<void>> =>
    async dispatch => {
      if (notes.length > 0 && (text === added || holds(notes, text))) return
      await sendOrFind({
        send: () => dispatch(addNote(id, {note: text}, false)).then(() => true),
        find: async () => holds((await dispatch(loadWorkOrder(id))).notes, text) || undefined,
      })
      added = text
    }
}

type Completion = Tools<WorkOrderChanges> & {
  workOrder: WorkOrder
  form: WorkOrderCompletion
  addNote: AddNoteOnce
  currentLocation: {latitude?: number; longitude?: number}
}

/** Closes a work order. Resolves with true if the form can be closed. If not, the user has been told why. */
export const completeWorkOrder =
  ({workOrder, form, addNote, ...completion}: Completion): AppThunk<Promise<boolean>> =>
  dispatch => {
    const {id} = workOrder
    const note = form.newNote.trim()
    if (!note) touchCompleteWorkOrder({workorder_id: id})
    return dispatch(
      complete({
        ...completion,
        id,
        name: getWorkOrderTitle(id),
        changes: toWorkOrderChanges(form, workOrder),
        async check({workOrder: {notes}, obstacle}) {
          if (obstacle && !(obstacle === 'note' && note)) refuse(COMPLETION_OBSTACLES[obstacle])
          if (note) await dispatch(addNote(note, notes))
        },
      }),
    )
  }
