import type {WorkOrder} from '@/api-types/workOrders'

import {announce} from '../activityFeed'
import {answer, type Call, found, numbers, refuse, type Routes} from '../routes'
import {CORVANE} from '../seed/companies'
import type {Data, Person} from '../seed/seed'
import {lookup, LOOKUPS, workOrderParts, workOrderRecord} from '../seed/workOrderRecords'
import {SERVICE_DOCUMENTATION} from '../seed/workOrderTexts'
import {timeOn} from './timeTracking'

/**
 * Returns how much of a work order a user may see. They see everything if the branch or the machine belongs to their
 * company. They see only a part of it if their company has created the work order, or if it is assigned to them.
 */
export function visibilityTo(
  {company_id, user_id}: Person,
  {branch, asset, creator_user, user_assignments}: WorkOrder,
) {
  if (branch?.company_id === company_id || asset?.company_id === company_id) return 'full'
  const isKnown =
    creator_user?.company_id === company_id || user_assignments.some(({user}) => user?.user_id === user_id)
  return isKnown ? 'limited' : 'none'
}

const withVisibility = (user: Person, workOrder: WorkOrder) =>
  visibilityTo(user, workOrder) === 'full' ? workOrder : {...workOrder, limited_visibility: true}

export function workOrderOf({data, user, params}: Call) {
  const workOrder = found(data.workOrders.get(Number(params.id)), 'Work order')
  if (visibilityTo(user, workOrder) !== 'full') refuse(403, 'This work order belongs to another company.')
  return workOrder
}

export const withTime = (data: Data, workOrder: WorkOrder): WorkOrder => ({
  ...workOrder,
  time_tracking_entries: timeOn(workOrder, data),
})

/** Makes a function that tells whether a value passes a filter of the query. Without the filter, every value passes. */
const among = (query: URLSearchParams, name: string) => {
  const wanted = numbers(query, name)
  return (value: number | null | undefined) => wanted.length === 0 || wanted.includes(value ?? 0)
}

function search({data, user, query}: Call) {
  const [status, type, branch, asset, model, make, originator] = [
    'work_order_status_id',
    'work_order_type_id',
    'branch_id',
    'asset_id',
    'equipment_model_id',
    'equipment_make_id',
    'originator_type_id',
  ].map(name => among(query, name))
  return [...data.workOrders.values()]
    .filter(
      workOrder =>
        status(workOrder.work_order_status_id) &&
        type(workOrder.work_order_type_id) &&
        branch(workOrder.branch_id) &&
        asset(workOrder.asset_id) &&
        model(workOrder.asset?.equipment_model_id) &&
        make(workOrder.asset?.equipment_make_id) &&
        originator(workOrder.work_order_originator?.originator_type_id) &&
        !workOrder.archived_date &&
        visibilityTo(user, workOrder) !== 'none',
    )
    .map(workOrder => withVisibility(user, workOrder))
    .reverse()
}

/** Work orders of this originator type are created when a service is due. They need no description from the user. */
const SERVICE_INTERVAL = 3

function create(call: Call, body: any, creator = call.user) {
  const {data} = call
  const make = workOrderParts(data.newId)
  const asset = data.assets.get(body.asset_id) ?? null
  const branch = data.branches.get(body.branch_id ?? asset?.service_branch_id)
  if (!branch) refuse(400, 'A work order needs an asset or a branch.')
  if (!body.description && body.originator_type_id !== SERVICE_INTERVAL)
    refuse(400, 'A work order needs a description.')

  const id = Math.max(...data.workOrders.keys()) + 1
  const now = new Date().toISOString()
  const {originator_type_id, originator_id, user_ids_to_assign = [], company_tag_ids = []} = body
  const workOrder = workOrderRecord({
    id,
    description: body.description ?? `Service due on ${asset?.custom_name}`,
    creator_user: creator,
    asset,
    branch,
    due_date: body.due_date ?? null,
    scheduled_date: body.scheduled_date ?? null,
    billing_type_id: body.billing_type_id,
    severity_level_id: Number(body.severity_level_id ?? 1),
    urgency_level_id: body.urgency_level_id,
    work_order_status_id: body.work_order_status_id,
    work_order_type_id: body.work_order_type_id,
    tags: data.tags.filter(tag => company_tag_ids.includes(tag.id)),
    work_order_originator: make.originator(id, originator_type_id, originator_id),
    user_assignments: user_ids_to_assign.map((userId: number) =>
      make.assignment(id, found(data.users.get(userId), 'User'), now),
    ),
    work_order_files: (body.work_order_files ?? []).map((file: Parameters<typeof make.file>[0]) =>
      make.file(file, creator),
    ),
    notes: (body.notes ?? []).map((note: string) => make.note(note, creator)),
    parent_work_order_id: body.parent_work_order_id ?? null,
  })
  data.workOrders.set(id, workOrder)
  return workOrder
}

/**
 * Closes a work order or an inspection, and sets the machine's meters. For an inspection, also creates a work order for
 * each failed item, or attaches the inspection to an existing work order. If it is closed twice, this happens twice, as
 * on the real servers.
 */
function close(call: Call, inspection: WorkOrder) {
  const {data, platform, body} = call
  const {asset_hours, asset_odometer, failing_items = [], assign_to_work_order_id} = body.closing_args ?? {}
  const status = data.statuses.get(inspection.asset_id ?? 0)
  if (status && (asset_hours != null || asset_odometer != null)) {
    status.hours = asset_hours ?? status.hours
    status.odometer = asset_odometer ?? status.odometer
    platform.topics.publish('asset-statuses', status)
  }
  if (assign_to_work_order_id) {
    inspection.parent_work_order_id = assign_to_work_order_id
    data.workOrders.get(assign_to_work_order_id)?.child_work_order_ids.push(inspection.id)
    return
  }
  for (const item of failing_items) {
    const child = create(call, {
      ...item,
      asset_id: inspection.asset_id,
      branch_id: inspection.branch_id,
      originator_type_id: 1,
      originator_id: inspection.id,
      parent_work_order_id: inspection.id,
    })
    inspection.child_work_order_ids.push(child.id)
  }
}

const UPDATABLE = [
  'archived_date',
  'asset_id',
  'billing_notes',
  'billing_type_id',
  'branch_id',
  'date_completed',
  'description',
  'due_date',
  'hours_at_service',
  'invoice_number',
  'mileage_at_service',
  'scheduled_date',
  'severity_level_id',
  'solution',
  'urgency_level_id',
  'work_order_status_id',
]

const isDate = (value: unknown) => !Number.isNaN(Date.parse(String(value)))

/** Answers 400 if a field can't have its new value. Then nothing is changed. */
function checkChanges({assets, branches}: Data, changes: Record<string, unknown>) {
  const takes: Record<string, (value: any) => boolean> = {
    asset_id: id => assets.has(id),
    branch_id: id => branches.has(id),
    date_completed: isDate,
    due_date: isDate,
    scheduled_date: isDate,
    hours_at_service: Number.isFinite,
    mileage_at_service: Number.isFinite,
  }
  for (const [field, value] of Object.entries(changes)) {
    const isTaken =
      field in LOOKUPS
        ? (value as string) in LOOKUPS[field as keyof typeof LOOKUPS]
        : (takes[field]?.(value) ?? true)
    if (value !== null && !isTaken) refuse(400, `"${field}" can't be ${JSON.stringify(value)}.`)
  }
}

function update(call: Call) {
  const {data, body} = call
  const workOrder = workOrderOf(call)
  const {
    work_order_status_id: statusBefore,
    billing_type_id: billingBefore,
    archived_date: archivedBefore,
  } = workOrder
  const changes = Object.fromEntries(UPDATABLE.filter(key => key in body).map(key => [key, body[key]]))
  checkChanges(data, changes)
  Object.assign(workOrder, changes)
  const {work_order_status_id, billing_type_id, archived_date} = workOrder
  const isClosing = work_order_status_id === 3 && statusBefore !== 3
  Object.assign(
    workOrder,
    // Replaces the nested records whose ids have changed.
    workOrderRecord({
      ...workOrder,
      asset: data.assets.get(workOrder.asset_id ?? 0) ?? null,
      branch: data.branches.get(workOrder.branch_id ?? 0) ?? null,
      date_completed:
        work_order_status_id < 3
          ? null
          : isClosing && !body.date_completed
            ? new Date().toISOString()
            : workOrder.date_completed,
    }),
  )
  if (body.work_order_status_id === 3) close(call, workOrder)

  if (archived_date !== archivedBefore) announce(call, workOrder, {archived_date})
  if (work_order_status_id !== statusBefore) announce(call, workOrder, {work_order_status_id})
  if (billing_type_id && billing_type_id !== billingBefore) announce(call, workOrder, {billing_type_id})
  return withTime(data, workOrder)
}

const lookups = (field: keyof typeof LOOKUPS) => () =>
  Object.keys(LOOKUPS[field]).map(id => lookup(field, Number(id)))

export const workOrderRoutes: Routes = {
  'GET /work-orders': search,
  'GET /work-orders/:id': call => withTime(call.data, workOrderOf(call)),
  'POST /work-orders': call => answer(201, withVisibility(call.user, create(call, call.body))),
  'PATCH /work-orders/:id': update,

  'GET /work-orders/counts': call => {
    const workOrders = search(call)
    return [1, 2, 3, 4].map(work_order_status_id => ({
      work_order_status_id,
      status_count: workOrders.filter(one => one.work_order_status_id === work_order_status_id).length,
      archived_count: 0,
    }))
  },

  'GET /users/:userId/work-order-user-assignments': ({data, user, query}) => {
    const [status, type] = ['work_order_status_id', 'work_order_type_id'].map(name => among(query, name))
    return [...data.workOrders.values()]
      .filter(one => status(one.work_order_status_id) && type(one.work_order_type_id) && !one.archived_date)
      .flatMap(one =>
        one.user_assignments
          .filter(assignment => assignment.user?.user_id === user.user_id)
          .map(assignment => ({...assignment, work_order: withVisibility(user, one)})),
      )
      .reverse()
  },

  'GET /work-order-billing-types': lookups('billing_type_id'),
  'GET /work-order-severity-levels': lookups('severity_level_id'),
  'GET /work-order-urgency-levels': lookups('urgency_level_id'),
  'GET /work-orders/company-tags': ({data, user}) =>
    data.tags.filter(({company_id}) => company_id === user.company_id),
  'GET /work-orders/companies/:companyId/service-documentation': ({user}) =>
    user.company_id === CORVANE ? SERVICE_DOCUMENTATION : '',

  /** Searches the work orders that have a solution. With "match_all", they must contain all words, not only one. */
  'GET /work-orders-knowledge-base': ({data, user, query}) => {
    const words = (query.get('query') ?? '').toLowerCase().split(/\s+/).filter(Boolean)
    const [page, size] = [Number(query.get('page_number') ?? 1), Number(query.get('page_size') ?? 20)]
    return [...data.workOrders.values()]
      .filter(workOrder => workOrder.solution && visibilityTo(user, workOrder) === 'full')
      .map(({id, description, solution, asset}) => {
        const [cause, ...correction] = solution!.split('. ')
        const entry = {
          id: 500_000 + id, // entries have ids of their own
          work_order_id: id,
          complaint: description,
          cause,
          correction: correction.join('. '),
        }
        return {entry, text: `${asset?.description} ${description} ${solution}`.toLowerCase()}
      })
      .filter(({text}) =>
        query.get('match_all') === 'true'
          ? words.every(word => text.includes(word))
          : words.length === 0 || words.some(word => text.includes(word)),
      )
      .slice((page - 1) * size, page * size)
      .map(({entry}) => entry)
  },
}
