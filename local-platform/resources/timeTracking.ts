import {answer, type Call, found, numbers, refuse, type Routes} from '../routes'
import {HUDSON} from '../seed/companies'
import {type Entry, entryRecord, EVENT_TYPES} from '../seed/time'

const OFF = 2
const DAY_MS = 86_400_000
const LOCKED_AFTER_DAYS = 21

const ownEntries = ({data, user}: Call) => data.entries.filter(({user_id}) => user_id === user.user_id)

/** The records behind the ids that a clock event or a revision names. */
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
      entry_id: String(data.newId()),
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
  const isLocked = (date?: string) => date && Date.parse(date) < Date.now() - LOCKED_AFTER_DAYS * DAY_MS
  if (isLocked(body.start_date) || isLocked(revised?.start_date)) refuse(403, 'This pay period is locked.')
  if (Date.parse(body.end_date) <= Date.parse(body.start_date)) refuse(400, 'Time must end after it starts.')
  const {start_date, end_date, event_type_id} = body
  const entry = entryRecord(
    {
      entry_id: revised?.entry_id ?? String(data.newId()),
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

export const timeTrackingRoutes: Routes = {
  'GET /time-tracking/users/:userId/preferences': ({user}) => ({
    preferences: {consuming_product_type: user.company_id === HUDSON ? 'WORK_ORDERS' : 'TIME_TRACKING'},
  }),

  'GET /time-tracking/users/:userId/status': call => {
    const last = ownEntries(call).at(-1)
    if (!last) return {time_tracking_state: 'NONE', status_date: null}
    return last.end_date
      ? {time_tracking_state: 'OFF', status_date: last.end_date}
      : {time_tracking_state: last.event_type, status_date: last.start_date}
  },

  // Time off the clock is listed only when asked for.
  'GET /time-tracking/users/:userId/entries': call => {
    const types = numbers(call.query, 'event_type_ids')
    const [from, to] = ['start_date', 'end_date'].map(name => Date.parse(call.query.get(name) ?? ''))
    return ownEntries(call).filter(
      ({event_type_id, start_date, end_date}) =>
        (types.length > 0 ? types.includes(event_type_id) : event_type_id !== OFF) &&
        !(Date.parse(end_date ?? '') < from) &&
        !(Date.parse(start_date) >= to),
    )
  },

  'POST /time-tracking/users/:userId/events': clock,
  'POST /time-tracking/users/:userId/revisions': call => answer(201, revise(call)),
  'PATCH /time-tracking/users/:userId/revisions': call =>
    revise(
      call,
      found(
        ownEntries(call).find(({entry_id}) => entry_id === String(call.body.entry_id)),
        'Time entry',
      ),
    ),

  'POST /time-tracking/users/:userId/location-breadcrumbs': ({platform, body}) => {
    platform.serviceCalls.push({service: 'breadcrumbs', operation: 'add', arguments: body})
    return answer(201, {})
  },

  'GET /jobs': ({data}) => data.jobs,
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
