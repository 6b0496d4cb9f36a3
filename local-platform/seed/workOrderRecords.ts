import type {STATE_TASK_TYPE_ID} from '@/api-types/ids'
import type {
  CompanyTaskList,
  TaskListTask,
  WorkOrder,
  WorkOrderTaskItem,
  WorkOrderTaskList,
} from '@/api-types/workOrders'

import {mention, type Person} from './people'

const names = (...list: string[]) => Object.fromEntries(list.map((name, index) => [index + 1, name]))

export const LOOKUPS = {
  work_order_type_id: names('General', 'Inspection'),
  work_order_status_id: names('Open', 'Pending', 'Closed', 'Billed'),
  billing_type_id: names('Warranty', 'Customer', 'Internal'),
  severity_level_id: names('Soft Down', 'Hard Down'),
  urgency_level_id: names('Critical', 'High', 'Medium', 'Low'),
  originator_type_id: names(
    'Inspection',
    'DVIR',
    'Maintenance Group Interval',
    'Manual',
    'Rental Service Request',
    'Work Order',
    'Off Rent',
    'MSP Request',
    'Job',
    'Service Bulletin',
    'Post Rental Check In',
    'Anomaly Detection',
  ),
}

/** Returns the record for an id, with its name. The id is also stored under the name of the field. */
export function lookup<Field extends keyof typeof LOOKUPS>(field: Field, id: number) {
  return {id, name: LOOKUPS[field][id], [field]: id} as {id: number; name: string} & Record<Field, number>
}

type Fields = Partial<WorkOrder> & Pick<WorkOrder, 'id' | 'description' | 'creator_user'>

/** Creates a complete work order. Missing fields get default values: for example, it is open and not an inspection. */
export function workOrderRecord(fields: Fields): WorkOrder {
  const type = fields.work_order_type_id ?? 1
  const status = fields.work_order_status_id ?? 1
  const severity = fields.severity_level_id ?? 1
  const urgency = fields.urgency_level_id ?? 3
  const billing = fields.billing_type_id ?? 3
  return {
    work_order_id: fields.id,
    asset: null,
    asset_id: fields.asset?.asset_id ?? null,
    branch: null,
    branch_id: fields.branch?.branch_id ?? null,
    creator_user_id: fields.creator_user?.user_id,
    date_created: new Date().toISOString(),
    due_date: null,
    scheduled_date: null,
    date_completed: null,
    date_billed: null,
    archived_date: null,
    tags: [],
    user_assignments: [],
    work_order_originator: null,
    billing_notes: null,
    solution: null,
    hours_at_service: null,
    mileage_at_service: null,
    cost: null,
    invoice_id: null,
    invoice_number: null,
    parent_work_order_id: null,
    child_work_order_ids: [],
    notes: [],
    images: [],
    work_order_files: [],
    user_times: [],
    time_tracking_entries: [],
    work_order_task_list_items: [],
    ...fields,
    work_order_type_id: type,
    work_order_type: lookup('work_order_type_id', type),
    work_order_status_id: status,
    status: lookup('work_order_status_id', status),
    billing_type_id: billing,
    billing_type: lookup('billing_type_id', billing),
    severity_level_id: severity,
    severity_level: lookup('severity_level_id', severity),
    urgency_level_id: urgency,
    urgency_level: lookup('urgency_level_id', urgency),
  }
}

export type NewId = (kind?: string) => number

/** Returns functions that create the records inside a work order: assignments, notes, photos and so on. */
export const workOrderParts = (newId: NewId) => ({
  originator(work_order_id: number, originator_type_id = 4, originator_id: number | null = null) {
    const id = newId()
    return {
      id,
      work_order_originator_id: id,
      work_order_id,
      originator_type_id,
      originator_type: lookup('originator_type_id', originator_type_id),
      originator_id,
      originator_item_id: null,
    }
  },

  assignment(work_order_id: number, user: Person, start_date: string, end_date: string | null = null) {
    const id = newId()
    return {
      id,
      work_order_user_assignment_id: id,
      work_order_user_assignment_type_id: 1,
      user: mention(user),
      work_order_id,
      start_date,
      end_date,
    }
  },

  note(note: string, creator: Person, date_created = new Date().toISOString()) {
    const id = newId()
    return {id, work_order_note_id: id, note, creator: mention(creator), date_created, archived_date: null}
  },

  image(image_url: string, creator: Person, date_created: string) {
    const id = newId()
    return {id, work_order_image_id: id, image_url, description: '', creator: mention(creator), date_created}
  },

  file(
    file: {url: string; mime_type: string; original_filename: string; size_bytes: number},
    creator: Person,
    date = new Date().toISOString(),
  ) {
    const id = newId()
    const {url, ...metadata} = file
    return {
      id,
      url,
      creator: mention(creator),
      date_created: date,
      date_updated: date,
      metadata: {...metadata, id, created_by: creator.user_id, date},
    }
  },

  /** Creates the copy of a company's task list that a work order contains. `answer` gives the answers of its tasks. */
  taskList({task_list_id, name, description, tasks}: CompanyTaskList, answer?: Answer): WorkOrderTaskList {
    return {
      task_list_id,
      name,
      description,
      items: tasks.map((task, index) => taskItem(newId(`task ${task.task_type_id}`), task, answer?.(index))),
    }
  },
})

/** Returns the answer of the task at this index, or undefined if the task is still open. */
export type Answer = (
  index: number,
) => {user: Person; state: STATE_TASK_TYPE_ID; text: string; choice: number} | undefined

function taskItem(id: number, task: TaskListTask, answer: ReturnType<Answer>): WorkOrderTaskItem {
  const common = {
    id,
    display_name: task.display_name,
    priority: task.priority,
    required: task.required,
    finished: answer !== undefined,
    note: task.task_type_id === 2 && answer?.state === 2 ? 'Needs a part, told the branch' : null,
    photos: [],
    task_list_id: task.task_list_id,
    user: answer ? mention(answer.user) : null,
  }
  switch (task.task_type_id as number) {
    case 1:
      return {...common, task_type_id: 1, work_order_checklist_item_id: id, completed: common.finished}
    case 2:
      return {
        ...common,
        task_type_id: 2,
        work_order_state_item_id: id,
        ...(answer && {work_order_state_item_type_id: answer.state}),
      }
    case 3:
      return {...common, task_type_id: 3, work_order_text_item_id: id, text: answer?.text ?? null}
    default: {
      const selection_options = task.options.map(({display_name, task_select_option_id}) => ({
        id: task_select_option_id,
        work_order_single_select_option_id: task_select_option_id,
        display_name,
      }))
      return {
        ...common,
        task_type_id: 4,
        work_order_single_select_item_id: id,
        selection_id: answer ? selection_options[answer.choice % selection_options.length].id : 0,
        selection_options,
      }
    }
  }
}
