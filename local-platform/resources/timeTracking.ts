import type {RevisionStatus, TimeEntry, TimeTrackingJob} from '@/api-types/time'
import type {WorkOrder} from '@/api-types/workOrders'

import {answer, type Call, found, numbers, refuse, type Routes} from '../routes'
import {HUDSON} from '../seed/companies'
import {mention} from '../seed/people'
import {DAY_MS} from '../seed/random'
import type {Data} from '../seed/seed'
import {type Entry, entryRecord, EVENT_TYPES} from '../seed/time'

const OFF = 2

/**
 * The messages for time that can't be changed any more. Time is approved after one week. After two weeks, only an
 * administrator can undo the approval. After three weeks, the time is locked.
 */
const REFUSALS = {
  HARD_APPROVED: 'This day is Approved. Contact an administrator to Unapprove to make changes.',
  PERMALOCKED:
    'This entry is in a Locked pay period and editing abilities have been removed. ' +
    'Please contact an administrator for assistance.',
}
const daysSince = (date: string) => (Date.now() - Date.parse(date)) / DAY_MS

function stateOf(date: string) {
  const days = daysSince(date)
  return days > 21 ? 'PERMALOCKED' : days > 14 ? 'HARD_APPROVED' : days > 7 ? 'SOFT_APPROVED' : 'UNAPPROVED'
}

const dayOf = (date: string) => date.slice(0, 10)

/** Tells whether the user may still change the time of this day. If they have changed it, it must be approved again. */
function revisionStatus(call: Call, date: string): RevisionStatus {
  const ageDays = daysSince(date)
  const status = stateOf(date)
  const isRevised = ownEntries(call).some(
    entry => entry.is_revision && dayOf(entry.start_date) === dayOf(date),
  )
  const isWaiting = isRevised && status === 'SOFT_APPROVED'
  return {
    can_revise: !(status in REFUSALS),
    approval_status: isWaiting ? 'UNAPPROVED_BY_REVISION' : ageDays > 7 ? 'APPROVED' : 'UNAPPROVED',
    approval_setting: 'HYBRID',
    time_is_in_current_reporting_period: ageDays <= 14,
  }
}

const ownEntries = ({data, user}: Call) => data.entries.filter(({user_id}) => user_id === user.user_id)

/** Returns the records that belong to the ids in a clock event or revision, and its other details. */
const workOf = ({data, body}: Call) => ({
  branch: data.branches.get(body.branch_id),
  asset: data.assets.get(body.asset_id),
  workOrder: data.workOrders.get(body.work_order_id),
  job: data.jobs.find(({job_id}) => job_id === body.job_id),
  work_codes: data.workCodes.filter(({work_code_id}) => body.work_code_ids?.includes(work_code_id)),
  notes: body.notes,
  latitude: body.latitude,
  longitude: body.longitude,
})

function clock(call: Call) {
  const {data, user, body} = call
  if (!EVENT_TYPES[body.event_type_id]) refuse(400, 'Unknown event type.')
  const running = ownEntries(call).find(({end_date}) => !end_date)
  if (running) {
    running.end_date = body.event_date
    running.total_hours = (Date.parse(body.event_date) - Date.parse(running.start_date)) / 3_600_000
  }
  const entry = entryRecord(
    {
      entry_id: data.newId(),
      user_id: user.user_id,
      event_type_id: body.event_type_id,
      start_date: body.event_date,
      end_date: null,
    },
    workOf(call),
  )
  data.entries.push(entry)
  return answer(201, entry)
}

function revise(call: Call, revised?: Entry) {
  const {data, user, body} = call
  for (const date of [body.start_date, revised?.start_date]) {
    const status = date && stateOf(date)
    if (status in REFUSALS) refuse(409, REFUSALS[status as keyof typeof REFUSALS])
  }
  const [start, end] = [Date.parse(body.start_date), Date.parse(body.end_date)]
  if (!(end > start)) refuse(400, 'Time must end after it starts.')
  if (end > Date.now()) refuse(400, 'Time must not lie in the future.')
  const isTaken = ownEntries(call).some(
    entry =>
      entry !== revised &&
      entry.event_type_id !== OFF &&
      Date.parse(entry.start_date) < end &&
      !(Date.parse(entry.end_date ?? '') <= start),
  )
  if (isTaken) refuse(409, 'You already have time there. Please choose other times, or change that entry.')
  const {start_date, end_date, event_type_id} = body
  const entry = entryRecord(
    {
      entry_id: revised?.entry_id ?? data.newId(),
      user_id: user.user_id,
      event_type_id,
      start_date,
      end_date,
    },
    workOf(call),
  )
  data.entries = [...data.entries.filter(one => one !== revised), {...entry, is_revision: true}].sort(
    (a, b) => a.start_date.localeCompare(b.start_date),
  )
  return entry
}

/** Converts a time entry of any user to the format in which a work order lists its time. */
const onWorkOrder = ({users}: Data, entry: Entry): TimeEntry => ({
  id: entry.entry_id,
  entry_id: String(entry.entry_id),
  event_type_id: entry.event_type_id,
  start_date: entry.start_date,
  end_date: entry.end_date,
  user_id: entry.user_id,
  user: mention(users.get(entry.user_id)!),
  work_order_id: entry.work_order_id!,
  job_id: entry.job_id,
  job: entry.job,
  work_codes: entry.work_codes ?? [],
  notes: entry.notes ?? null,
  locked: stateOf(entry.start_date) === 'PERMALOCKED',
})

/** Returns the time that is stored in the work order itself, as all time was before time cards existed. */
const keptWith = ({user_times}: WorkOrder) =>
  user_times.map((time): TimeEntry => ({
    id: `E-${time.id}`,
    entry_id: `E-${time.id}`,
    event_type_id: 1,
    start_date: time.start_date,
    end_date: time.end_date,
    user_id: time.user_id,
    user: time.user ?? undefined,
    work_order_id: time.work_order_id,
    work_order_user_time_id: time.id,
    work_codes: [],
    notes: [{content: time.description}],
  }))

/** Returns the time of all users on a work order, the newest first. */
export const timeOn = (workOrder: WorkOrder, data: Data) =>
  data.entries
    .filter(({work_order_id}) => work_order_id === workOrder.id)
    .map(entry => onWorkOrder(data, entry))
    .concat(keptWith(workOrder))
    .sort((a, b) => b.start_date.localeCompare(a.start_date))

/** The list of jobs has their ids as `id`, and time entries have them as `job_id`. */
const asListed = ({job_id, child_jobs, ...job}: TimeTrackingJob): object => ({
  ...job,
  id: job_id,
  child_jobs: child_jobs?.map(asListed),
})

/** Reads an instant, or a day, which begins at midnight in Tulsa. */
const startOf = (date: string) => Date.parse(/^\d{4}-\d\d-\d\d$/.test(date) ? `${date}T06:00Z` : date)

export const timeTrackingRoutes: Routes = {
  'GET /time-tracking/users/:userId/preferences': ({user}) => ({
    preferences: {consuming_product_type: user.company_id === HUDSON ? 'WORK_ORDERS' : 'TIME_TRACKING'},
  }),

  'GET /time-tracking/users/:userId/status': call => {
    const own = ownEntries(call)
    const last = own.at(-1)
    if (!last) return {time_tracking_state: 'NONE', status_date: null}
    if (last.end_date) return {time_tracking_state: 'OFF', status_date: last.end_date}
    // A change of work doesn't change the state.
    const first = own.findLast(({event_type, start_date}, index) => {
      const before = own[index - 1]
      return before?.event_type !== event_type || before.end_date !== start_date
    })!
    return {time_tracking_state: last.event_type, status_date: first.start_date}
  },

  // Entries of the type "off the clock" are included only if the request asks for them.
  'GET /time-tracking/users/:userId/entries': call => {
    const types = numbers(call.query, 'event_type_ids')
    const [from, to] = ['start_date', 'end_date'].map(name => startOf(call.query.get(name) ?? ''))
    return ownEntries(call).filter(
      ({event_type_id, start_date, end_date}) =>
        (types.length > 0 ? types.includes(event_type_id) : event_type_id !== OFF) &&
        !((end_date ? Date.parse(end_date) : Date.now()) < from) &&
        !(Date.parse(start_date) >= to),
    )
  },

  'POST /time-tracking/users/:userId/events': clock,
  'POST /time-tracking/users/:userId/revisions': call => answer(201, revise(call)),
  'PATCH /time-tracking/users/:userId/revisions': call =>
    revise(
      call,
      found(
        ownEntries(call).find(({entry_id}) => entry_id === Number(call.body.entry_id)),
        'Time entry',
      ),
    ),

  'GET /time-tracking/users/:userId/revision-status': call =>
    revisionStatus(call, call.query.get('start_date') ?? new Date().toISOString()),

  'GET /time-tracking/companies/:companyId/entries': ({data, query}) =>
    timeOn(found(data.workOrders.get(Number(query.get('work_order_id'))), 'Work order'), data),

  'POST /time-tracking/users/:userId/location-breadcrumbs': ({platform, body}) => {
    platform.serviceCalls.push({service: 'breadcrumbs', operation: 'add', arguments: body})
    return answer(201, {})
  },

  'GET /jobs': ({data}) => data.jobs.map(asListed),
  'GET /time-tracking/organizations/:companyId/work-codes': ({data, query}) => {
    const [branchId] = numbers(query, 'branch_id')
    const job = data.jobs.find(({job_id}) => String(job_id) === query.get('job_id'))
    return data.workCodes.filter(
      code =>
        (!job || job.work_codes!.includes(code)) &&
        (!branchId || code.work_code_relationships!.every(({relationship_entity_id: id}) => id === branchId)),
    )
  },
}
