import type {CompanyTaskList, WorkOrderTaskItem, WorkOrderTaskPhoto} from '@/api-types/workOrders'

import {answer, type Call, found, refuse, type Routes} from '../routes'
import {mention} from '../seed/people'
import {workOrderParts} from '../seed/workOrderRecords'
import {visibilityTo, withTime, workOrderOf} from './workOrders'

type Kind = {type: number; field: string; takes: (value: any, task: any) => boolean}

/** The four kinds of tasks. Each key is the part of the route's path, and `field` is the field with the answer. */
const KINDS: Record<string, Kind> = {
  checklist: {type: 1, field: 'completed', takes: value => typeof value === 'boolean'},
  state: {type: 2, field: 'work_order_state_item_type_id', takes: value => [1, 2, 3].includes(value)},
  text: {type: 3, field: 'text', takes: value => value === null || typeof value === 'string'},
  'single-select': {
    type: 4,
    field: 'selection_id',
    takes: (value, {selection_options}) =>
      value === null || selection_options.some(({id}: {id: number}) => id === value),
  },
}

/** Finds the task of a request. It needs the kind, because tasks of different kinds can have equal ids. */
function findTask({data, user, params}: Call, {type}: Kind) {
  for (const workOrder of data.workOrders.values())
    for (const {items} of workOrder.work_order_task_list_items)
      for (const task of items) {
        if ((task.task_type_id as number) !== type || task.id !== Number(params.itemId)) continue
        if (visibilityTo(user, workOrder) !== 'full') refuse(403, 'This task belongs to another company.')
        return task
      }
  return found<WorkOrderTaskItem>(undefined, 'Task')
}

function answerTask(call: Call, kind: Kind) {
  const task = findTask(call, kind)
  const {[kind.field]: value, note, required} = call.body
  if (value === undefined && note === undefined && required === undefined)
    refuse(400, `A "${kind.field}" or a "note" is needed.`)
  if (value !== undefined && !kind.takes(value, task)) refuse(400, `The task can't take this answer.`)
  Object.assign(task, call.body, {user: mention(call.user), date_updated: new Date().toISOString()})
  if (value !== undefined) task.finished = Boolean(value)
  return task
}

function addPhotos(call: Call, kind: Kind) {
  const task = findTask(call, kind)
  if (!Array.isArray(call.body)) refuse(400, 'A list of photos is needed.')
  const photos = call.body.map((photo): WorkOrderTaskPhoto => ({
    ...photo,
    work_order_task_photo_id: call.data.newId(),
    task_item_id: task.id,
    task_type_id: task.task_type_id,
    user: mention(call.user),
    date_deleted: null,
  }))
  task.photos = [...task.photos, ...photos]
  return answer(201, photos)
}

function removePhoto({data, params}: Call) {
  const isIt = (photo: WorkOrderTaskPhoto) => photo.work_order_task_photo_id === Number(params.photoId)
  const tasks = [...data.workOrders.values()].flatMap(({work_order_task_list_items}) =>
    work_order_task_list_items.flatMap(({items}) => items),
  )
  const task = found(
    tasks.find(({photos}) => photos.some(isIt)),
    'Photo',
  )
  task.photos = task.photos.filter(photo => !isIt(photo))
  return answer(204)
}

const itemRoutes: Routes = Object.fromEntries(
  Object.entries(KINDS).flatMap(([name, kind]) => [
    [`PATCH /work-order-${name}-items/:itemId`, (call: Call) => answerTask(call, kind)],
    [`POST /work-order-${name}-items/:itemId/photos`, (call: Call) => addPhotos(call, kind)],
  ]),
)

export const taskListRoutes: Routes = {
  'GET /task-lists': ({data, user}) =>
    data.taskLists.filter(({company_id}) => company_id === user.company_id),
  'POST /work-orders/:id/task-lists': call => {
    const {data, user, body} = call
    const workOrder = workOrderOf(call)
    if (!Array.isArray(body.task_list_ids) || body.task_list_ids.length === 0)
      refuse(400, 'Which task lists?')
    const lists = body.task_list_ids.map((listId: number) =>
      found(
        data.taskLists.find(
          ({task_list_id, company_id}) => task_list_id === listId && company_id === user.company_id,
        ),
        'Task list',
      ),
    )
    const known = workOrder.work_order_task_list_items.map(({task_list_id}) => task_list_id)
    if (body.task_list_ids.some((listId: number) => known.includes(listId)))
      refuse(409, 'The work order has this task list already.')
    workOrder.work_order_task_list_items.push(
      ...lists.map((list: CompanyTaskList) => workOrderParts(data.newId).taskList(list)),
    )
    return answer(201, withTime(data, workOrder))
  },
  ...itemRoutes,
  'DELETE /work-order-task-photos/:photoId': removePhoto,
}
