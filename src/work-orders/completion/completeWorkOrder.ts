import {refuse} from '@/api/request/ApiError'
import {sendOrFind} from '@/api/request/sendOnce'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {addNote, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder, WorkOrderNote} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {COMPLETION_OBSTACLES} from '../completionGate'
import type {Completion} from './complete'
import {toWorkOrderChanges, type WorkOrderCompletion} from './workOrderCompletion'

const holds = (notes: WorkOrderNote[], text: string) => notes.some(({note}) => note?.trim() === text)

/** Adds a note, unless it is among the `notes` of the work order already: an earlier try may have added it. */
const addNoteOnce =
  (id: number, text: string, notes: WorkOrderNote[]): AppThunk<Promise<void>> =>
  async dispatch => {
    if (holds(notes, text)) return
    await sendOrFind({
      send: () => dispatch(addNote(id, {note: text}, false)).then(() => true),
      find: async () => holds((await dispatch(loadWorkOrder(id))).notes, text) || undefined,
    })
  }

type Input = Pick<Completion, 'currentLocation'> & {
  workOrder: WorkOrder
  form: WorkOrderCompletion
}

/** Says how a work order is closed with what the user has entered. */
export function toWorkOrderCompletion({workOrder, form, currentLocation}: Input): Completion {
  const {id} = workOrder
  return {
    id,
    name: getWorkOrderTitle(id),
    changes: toWorkOrderChanges(form, workOrder),
    check:
      ({workOrder: {notes}, obstacle}) =>
      async dispatch => {
        const note = form.newNote.trim()
        if (obstacle && !(obstacle === 'note' && note)) refuse(COMPLETION_OBSTACLES[obstacle])
        if (note) await dispatch(addNoteOnce(id, note, notes))
      },
    currentLocation,
  }
}
