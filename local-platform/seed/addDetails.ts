import type {Rental} from '@/api-types/rentals'
import type {
  CompanyTaskList,
  WorkOrder,
  WorkOrderTaskItem,
  WorkOrderTaskList,
  WorkOrderTaskPhoto,
} from '@/api-types/workOrders'

import {CORVANE} from './companies'
import {mention, type Person} from './people'
import {createRandom} from './random'
import {type Answer, type NewId, workOrderParts} from './workOrderRecords'
import {WRITTEN_ANSWERS} from './workOrders'

type Shop = {
  workOrders: Map<number, WorkOrder>
  rentals: Map<number, Rental>
  users: Map<number, Person>
  taskLists: CompanyTaskList[]
  newId: NewId
}

const REPAIR = 1
const CLOSED = 3
const FAILED = 2
const OFF_RENT = 6
const CANCELLED = 8
const BY_INSPECTION = 1
const BY_HAND = 4
const BY_OFF_RENT = 7

const failedTasksOf = ({work_order_task_list_items: lists}: WorkOrder) =>
  lists
    .flatMap(({items}) => items)
    .filter(item => item.task_type_id === 2 && item.work_order_state_item_type_id === FAILED)

/**
 * Adds data that the app shows only in the details of a work order: task lists of repairs, photos, and links to the
 * inspections and rentals from which a repair comes.
 */
export function addDetails({workOrders, rentals, users, taskLists, newId}: Shop, cdnUrl: string) {
  const random = createRandom(13)
  const make = workOrderParts(newId)
  const repairs = [...workOrders.values()].filter(
    ({work_order_type_id, asset, branch}) =>
      work_order_type_id === REPAIR && asset && branch?.company_id === CORVANE,
  )
  const mechanicOf = ({user_assignments, creator_user}: WorkOrder) =>
    users.get((user_assignments[0]?.user ?? creator_user)!.user_id)!
  const addressOf = ({asset}: WorkOrder) => `${cdnUrl}/uploads/${asset!.photo!.filename}`

  /** Creates a task list for a work order. `progress` is the answered share of its tasks, from 0 to 1. */
  function listFor(workOrder: WorkOrder, list: CompanyTaskList, progress: number): WorkOrderTaskList {
    const user = mechanicOf(workOrder)
    const answer: Answer = index =>
      index < list.tasks.length * progress
        ? {
            user,
            state: random.pick([1, 1, 1, 1, 1, FAILED, 3]),
            text: random.pick(WRITTEN_ANSWERS),
            choice: random.between(0, 2),
          }
        : undefined
    return make.taskList(list, answer)
  }

  const photoOf = (workOrder: WorkOrder, task: WorkOrderTaskItem): WorkOrderTaskPhoto => ({
    work_order_task_photo_id: newId(),
    task_item_id: task.id,
    task_type_id: task.task_type_id,
    filename: workOrder.asset!.photo!.filename,
    mime_type: 'image/svg+xml',
    size_bytes: 4000,
    url: addressOf(workOrder),
    user: mention(mechanicOf(workOrder)),
    date_deleted: null,
  })

  repairs.forEach((workOrder, index) => {
    const isClosed = workOrder.work_order_status_id >= CLOSED
    const listCount = [0, 1, 0, 3][index % 4]
    const lists = listCount > 0 ? taskLists.slice(-listCount) : []
    workOrder.work_order_task_list_items = lists.map((list, position) =>
      listFor(workOrder, list, isClosed ? 1 : [0.5, 1, 0][position]),
    )

    if (index % 5 === 0) {
      const id = newId()
      workOrder.images.push({
        id,
        work_order_image_id: id,
        image_url: addressOf(workOrder),
        description: random.pick(['', 'As it came in', 'Data plate']),
        creator: mention(mechanicOf(workOrder)),
        date_created: workOrder.date_created,
      })
    }
  })

  // The company requires a photo of each failed task. On open work orders, some of these photos are still missing.
  for (const workOrder of workOrders.values())
    for (const [index, task] of failedTasksOf(workOrder).entries())
      if (workOrder.work_order_status_id >= CLOSED || (workOrder.work_order_type_id === REPAIR && index % 2))
        task.photos.push(photoOf(workOrder, task))

  // If an inspection has failed, links it to the next repair of the machine.
  for (const inspection of workOrders.values()) {
    if (inspection.work_order_type_id === REPAIR || failedTasksOf(inspection).length === 0) continue
    const repair = repairs.find(
      ({id, asset_id, parent_work_order_id}) =>
        id > inspection.id && asset_id === inspection.asset_id && !parent_work_order_id,
    )
    if (!repair || inspection.work_order_status_id < CLOSED) continue
    repair.parent_work_order_id = inspection.id
    repair.work_order_originator = make.originator(repair.id, BY_INSPECTION, inspection.id)
    inspection.child_work_order_ids.push(repair.id)
  }

  // If a machine has returned from a rental, links the rental to one of its repairs.
  for (const {rental_id, rental_status_id, equipment_id} of rentals.values()) {
    if (rental_status_id < OFF_RENT || rental_status_id === CANCELLED) continue
    const repair = repairs.find(
      ({asset_id, work_order_originator}) =>
        asset_id === equipment_id && work_order_originator?.originator_type_id === BY_HAND,
    )
    if (repair) repair.work_order_originator = make.originator(repair.id, BY_OFF_RENT, rental_id)
  }
}
