import type {WorkOrder} from '@/api-types/workOrders'

import {announce} from '../activityFeed'
import {answer, type Call, found, refuse, type Routes} from '../routes'
import {mention} from '../seed/people'
import {workOrderParts} from '../seed/workOrderRecords'
import {workOrderOf} from './workOrders'

const partsOf = ({data}: Call) => workOrderParts(data.newId)

/** Removes the item from the list and returns it, or answers 404. */
function take<Item extends {id: number}>(items: Item[], id: string, name: string) {
  const item = found(
    items.find(one => one.id === Number(id)),
    name,
  )
  items.splice(items.indexOf(item), 1)
  return item
}

/** Finds an item of a work order if the request doesn't name the work order. */
function findIn<Item extends {id: number}>(
  {data, params}: Call,
  list: (one: WorkOrder) => Item[],
  name: string,
) {
  const items = [...data.workOrders.values()].flatMap(list)
  return found(
    items.find(({id}) => id === Number(params.itemId)),
    name,
  )
}

function textOf({body}: Call) {
  if (typeof body.note !== 'string' || body.note.trim() === '') refuse(400, 'A note needs a text.')
  return body.note
}

export const workOrderItemRoutes: Routes = {
  'POST /work-orders/:id/notes': call => {
    const note = partsOf(call).note(textOf(call), call.user)
    workOrderOf(call).notes.push(note)
    return answer(201, note)
  },
  'PATCH /work-orders/:id/notes/:noteId': call => {
    const note = found(
      workOrderOf(call).notes.find(({id}) => id === Number(call.params.noteId)),
      'Note',
    )
    return Object.assign(note, {note: textOf(call), date_updated: new Date().toISOString()})
  },
  'DELETE /work-orders/:id/notes/:noteId': call => {
    take(workOrderOf(call).notes, call.params.noteId, 'Note')
    return answer(204)
  },

  'POST /work-orders/:id/assignments': call => {
    const workOrder = workOrderOf(call)
    const assignee = found(call.data.users.get(call.body.user_id), 'User')
    const assigned_user = partsOf(call).assignment(workOrder.id, assignee, new Date().toISOString())
    workOrder.user_assignments.push(assigned_user)
    announce(call, workOrder, {assigned_user})
    return answer(201, assigned_user)
  },
  'PATCH /work-orders/:id/assignments/:assignmentId': call => {
    const workOrder = workOrderOf(call)
    const unassigned_user = found(
      workOrder.user_assignments.find(({id}) => id === Number(call.params.assignmentId)),
      'Assignment',
    )
    if (!call.body.end_date) refuse(400, 'When did the assignment end?')
    unassigned_user.end_date = new Date(call.body.end_date).toISOString()
    announce(call, workOrder, {unassigned_user})
    return unassigned_user
  },

  'POST /work-orders/:id/tags': call => {
    const workOrder = workOrderOf(call)
    const tag = found(
      call.data.tags.find(({id}) => id === call.body.id),
      'Tag',
    )
    if (!workOrder.tags.includes(tag)) workOrder.tags.push(tag)
    announce(call, workOrder, {
      added_company_tag_id: tag.id,
      added_company_tag_name: tag.name,
      added_company_tag_color: tag.color,
    })
    return answer(201, tag)
  },
  'DELETE /work-orders/:id/tags/:tagId': call => {
    const workOrder = workOrderOf(call)
    const tag = take(workOrder.tags, call.params.tagId, 'Tag')
    announce(call, workOrder, {
      removed_company_tag_id: tag.id,
      removed_company_tag_name: tag.name,
      removed_company_tag_color: tag.color,
    })
    return answer(204)
  },

  'DELETE /work-orders/:id/images/:imageId': call =>
    take(workOrderOf(call).images, call.params.imageId, 'Image'),
  'POST /work-orders/:id/file': call => {
    const files = call.body.map((file: Parameters<ReturnType<typeof workOrderParts>['file']>[0]) =>
      partsOf(call).file(file, call.user),
    )
    workOrderOf(call).work_order_files.push(...files)
    return answer(201, files)
  },
  'DELETE /work-order-files/:itemId': call => {
    const file = findIn(call, one => one.work_order_files, 'File')
    for (const {work_order_files} of call.data.workOrders.values())
      if (work_order_files.includes(file)) take(work_order_files, call.params.itemId, 'File')
    return file
  },

  'POST /work-order-user-times': ({data, body, user}) => {
    const time = {...body, id: data.newId(), user: mention(user)}
    found(data.workOrders.get(body.work_order_id), 'Work order').user_times.push(time)
    return answer(201, time)
  },
  'PATCH /work-order-user-times/:itemId': call =>
    Object.assign(
      findIn(call, one => one.user_times, 'Time'),
      call.body,
    ),
}
