import type {AssetRecord} from '@/api-types/assets'
import type {BranchRecord} from '@/api-types/people'
import type {TimeCardEntry, TimeTrackingJob, WorkCode} from '@/api-types/time'
import type {WorkOrder} from '@/api-types/workOrders'

import {CORVANE} from './companies'
import {mention, type Person} from './people'
import {createRandom} from './random'
import {createGeofences} from './sites'
import {table} from './table'

const CODES = table<'code' | 'name' | 'branch'>(`
  code | name                     | branch
  1010 | Shop repair              |
  1020 | Field repair             |
  1030 | Preventive maintenance   |
  1040 | Make ready and wash      |
  1050 | Delivery and pickup      |
  2010 | Warranty repair          |
  3010 | Training                 |
  4010 | Overhead crane, bay 4    | 1
`)

/** The jobs for which users enter their time. A job with a `parent` is one of its phases. `codes` are work codes. */
const JOBS = table<'id' | 'parent' | 'name' | 'site' | 'codes'>(`
  id   | parent | name                        | site | codes
  7001 |        | Turnpike Bridge 14          | 501  | 1020, 1050
  7002 | 7001   | Night shift lighting        |      | 1020
  7003 | 7001   | Deck pour support           |      | 1020
  7010 |        | Aircraft Plant shutdown     | 504  | 1020, 1030
  7011 | 7010   | Hangar 6 lifts              |      | 1020
  7020 |        | Shop, general               |      | 1010, 1030, 1040
  7030 |        | Warranty work               |      | 2010
`)

export const createWorkCodes = (creator: Person): WorkCode[] =>
  CODES.map(({code, name, branch}, index) => ({
    work_code_id: 601 + index,
    name,
    custom_id: code,
    joined_code: `${code} ${name}`,
    description: '',
    work_code_type: 'COST',
    created_by: mention(creator),
    created_date: '2023-02-01T15:00:00+00:00',
    work_code_relationships: branch
      ? [
          {
            work_code_relationships_type: 'BRANCH',
            relationship_entity_id: Number(branch),
            created_by: mention(creator),
            created_date: '2023-02-01T15:00:00+00:00',
          },
        ]
      : [],
  }))

function fenceOf(siteId: string) {
  const geofence = createGeofences().find(({geofence_id}) => geofence_id === Number(siteId)) ?? null
  return {geofence_id: geofence?.geofence_id ?? null, geofence}
}

export function createJobs(workCodes: WorkCode[]): TimeTrackingJob[] {
  const jobs = JOBS.map(({id, parent, name, site, codes}) => ({
    id: Number(id),
    job_id: Number(id),
    name,
    custom_id: `J${id}`,
    ...fenceOf(site),
    parent_job_id: parent ? Number(parent) : null,
    work_codes: workCodes.filter(({custom_id}) => codes.includes(custom_id)),
  }))
  return jobs.map(job => ({...job, child_jobs: jobs.filter(phase => phase.parent_job_id === job.job_id)}))
}

/** A time entry of a user. It has no end date while it is still running. */
export type Entry = TimeCardEntry & {entry_id: number; user_id: number}

export const EVENT_TYPES: Record<number, 'ON' | 'OFF' | 'BREAK'> = {1: 'ON', 2: 'OFF', 3: 'BREAK'}

type Work = {
  branch?: BranchRecord | null
  asset?: AssetRecord | null
  workOrder?: WorkOrder | null
  job?: TimeTrackingJob | null
  work_codes?: WorkCode[]
  notes?: string | null
  latitude?: number | null
  longitude?: number | null
}

const HOUR_MS = 3_600_000

export function entryRecord(
  entry: {
    entry_id: number
    user_id: number
    event_type_id: number
    start_date: string
    end_date?: string | null
  },
  {branch, asset, workOrder, job, work_codes = [], notes = null, latitude = null, longitude = null}: Work,
): Entry {
  const {start_date, end_date, event_type_id} = entry
  return {
    ...entry,
    event_type: EVENT_TYPES[event_type_id],
    total_hours: end_date ? (Date.parse(end_date) - Date.parse(start_date)) / HOUR_MS : null,
    branch_id: branch?.branch_id ?? null,
    branch: branch ? {id: branch.id, name: branch.name, abbreviation: branch.abbreviation} : null,
    asset_id: asset?.asset_id ?? null,
    asset: asset ? {asset_id: asset.asset_id, custom_name: asset.custom_name} : null,
    work_order_id: workOrder?.id ?? null,
    work_order: workOrder
      ? {
          id: workOrder.id,
          work_order_id: workOrder.id,
          name: `WO-${workOrder.id}`,
          description: workOrder.description,
        }
      : null,
    job_id: job?.job_id ?? null,
    job: job ? {job_id: job.job_id, name: job.name, custom_id: job.custom_id, geofence: job.geofence} : null,
    work_codes: work_codes.map(({work_code_id, name, custom_id, joined_code}) => ({
      work_code_id,
      name,
      custom_id,
      joined_code,
    })),
    notes,
    latitude,
    longitude,
    locations:
      latitude && longitude
        ? [{location_breadcrumb_id: entry.entry_id, event_date: start_date, latitude, longitude}]
        : [],
    is_revision: false,
    needs_revision: false,
  }
}

type Office = {
  users: Map<number, Person>
  workOrders: Map<number, WorkOrder>
  jobs: TimeTrackingJob[]
  newId: () => number
}

/** The id of the work order "Forks creep down with a pallet on", in Tulsa. */
const LONG_REPAIR = 84_290

/** Creates four weeks of time cards. Now Grace works on a work order, Ben has a break, and all others are off. */
export function createEntries({users, workOrders, jobs, newId}: Office) {
  const random = createRandom(11)
  // At midnight UTC it is still evening in the company, and people may be at work. So the day changes four hours later.
  const today = new Date(Date.now() - 4 * HOUR_MS).setUTCHours(0, 0, 0, 0)
  const entries: Entry[] = []

  const workOfUser = new Map<number, WorkOrder[]>()
  for (const workOrder of workOrders.values())
    for (const {user} of workOrder.user_assignments)
      workOfUser.set(user!.user_id, [...(workOfUser.get(user!.user_id) ?? []), workOrder])

  function add(user: Person, event_type_id: number, start: number, end?: number) {
    const times = {
      start_date: new Date(start).toISOString(),
      end_date: end ? new Date(end).toISOString() : null,
    }
    const entry = {entry_id: newId(), user_id: user.user_id, event_type_id, ...times}
    const own = workOfUser.get(user.user_id) ?? []
    const workOrder = own.length > 0 && random.chance(0.7) ? random.pick(own) : null
    const job = random.pick(jobs)
    const {latitude, longitude} = user.branch.location ?? {}
    const work = {workOrder, asset: workOrder?.asset, job, work_codes: job.work_codes?.slice(0, 1)}
    entries.push(
      entryRecord(entry, {branch: user.branch, latitude, longitude, ...(event_type_id === 1 && work)}),
    )
  }

  for (const user of users.values()) {
    // Other companies have no time cards.
    if (user.company_id !== CORVANE || user.read_only) continue
    for (let daysBack = 28; daysBack > 0; daysBack--) {
      const day = today - daysBack * 24 * HOUR_MS
      if ([0, 6].includes(new Date(day).getUTCDay())) continue
      const start = day + (12.5 + random.next()) * HOUR_MS
      const lunch = start + 4.5 * HOUR_MS
      add(user, 1, start, lunch)
      add(user, 3, lunch, lunch + HOUR_MS / 2)
      add(user, 1, lunch + HOUR_MS / 2, lunch + (4 + random.next()) * HOUR_MS)
    }
  }

  function putOnWorkOrder(workOrder: WorkOrder, user: Person, notes: string[]) {
    const worked = entries.filter(({user_id, event_type}) => user_id === user.user_id && event_type === 'ON')
    worked.slice(-notes.length).forEach((entry, index) => {
      const work = {branch: user.branch, workOrder, asset: workOrder.asset, job: entry.job}
      Object.assign(entry, entryRecord(entry, {...work, notes: notes[index], work_codes: entry.work_codes!}))
    })
  }

  const [marcus, grace, ben, tyrell] = [101, 104, 106, 111].map(id => users.get(id)!)
  add(grace, 1, Date.now() - 1.6 * HOUR_MS)
  putOnWorkOrder(workOfUser.get(104)!.at(-1)!, grace, ['Reading out the fault codes'])

  // Marcus and Tyrell worked on this repair for some days. Its oldest time is stored in the work order itself, as
  // before time cards existed.
  const repair = workOrders.get(LONG_REPAIR)
  if (repair) {
    putOnWorkOrder(repair, marcus, ['Took the tilt cylinders out', 'New seals in, carriage back on'])
    putOnWorkOrder(repair, tyrell, ['Held the carriage'])
    repair.user_times.push({
      id: newId(),
      work_order_id: repair.id,
      user_id: marcus.user_id,
      user: mention(marcus),
      start_date: new Date(today - 5 * 24 * HOUR_MS + 0.5 * HOUR_MS).toISOString(),
      end_date: new Date(today - 5 * 24 * HOUR_MS + 1.25 * HOUR_MS).toISOString(),
      description: 'Looked for the leak',
    })
  }

  // Dana forgot to clock out on a Friday. The entry ended automatically after 24 hours, and needs a correction.
  const yesterday = new Date(today - 24 * HOUR_MS).toISOString()
  const isFriday = ({start_date}: Entry) => new Date(start_date).getUTCDay() === 5
  const forgotten = entries.findLast(
    entry => entry.user_id === 102 && isFriday(entry) && entry.start_date < yesterday,
  )!
  forgotten.end_date = new Date(Date.parse(forgotten.start_date) + 24 * HOUR_MS).toISOString()
  Object.assign(forgotten, {total_hours: 24, needs_revision: true})

  add(ben, 1, Date.now() - 4 * HOUR_MS, Date.now() - HOUR_MS / 4)
  add(ben, 3, Date.now() - HOUR_MS / 4)
  return entries
}
