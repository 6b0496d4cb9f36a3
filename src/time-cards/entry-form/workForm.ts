import {safeGuardString} from '@/api/request/fetchAndValidate'
import type {Revision} from '@/api/thunks/timeOnce'
import {TIME_TRACKING_EVENT_TYPES} from '@/api/thunks/timeRequests'
import type {BranchRecord} from '@/api-types/people'
import type {TimeTrackingJob, WorkCode} from '@/api-types/time'
import type {WorkOrder} from '@/api-types/workOrders'
import {formatNotes} from '@/utils/formatNotes'

import type {PickedAsset} from '../asset-picker/AssetSections'
import {getEventTypeIdFromStatusType} from '../clockState'
import {changeTimeOnADay, formatDayAndTime, getDateTimeWithoutSeconds} from '../dates'
import type {ActiveEntry} from '../queries/activeEntry'
import {SOURCE_APPLICATION_ID} from '../requests'
import {concatenateCodesLabel, conformJob, formatJobLabel} from '../workLabels'
import {SEGMENTS} from './segments'
import type {TimeSpan} from './timeSpan'

/** The values of the time card form, and the requests that are made from them. */

type Branch = Partial<BranchRecord>
type BookedWorkOrder = Partial<WorkOrder> & {id: number}

export type WorkForm = TimeSpan & {
  segment: number
  /** Whether the user has chosen other times. Until then, the recorded times are sent unchanged. */
  isTimeChosen: boolean
  /** Without a chosen branch, the user's own branch is used. */
  branch?: Branch | null
  asset?: PickedAsset | null
  workOrder?: BookedWorkOrder | null
  job: TimeTrackingJob | null
  workCodes: WorkCode[]
  notes: string
}

export function openWorkForm(entry: ActiveEntry | null | undefined, day: Date, now = new Date()): WorkForm {
  const {event_type, start_date, end_date, work_codes, notes} = entry ?? {}
  const type = entry?.event_type_id ?? getEventTypeIdFromStatusType(event_type)
  const segment = SEGMENTS.findIndex(({eventType}) => TIME_TRACKING_EVENT_TYPES[eventType] === type)
  const startTime = start_date ? new Date(start_date) : getDateTimeWithoutSeconds(changeTimeOnADay(day, now))
  // Time that still runs gets the current time as its end, even days after its start.
  const recordedEnd = start_date ? new Date(end_date || getDateTimeWithoutSeconds(now)) : undefined
  return {
    segment: Math.max(0, segment),
    startTime,
    endTime: recordedEnd ?? startTime,
    recordedStart: startTime,
    recordedEnd,
    isTimeChosen: false,
    ...openWork(entry ?? {}),
    workCodes: work_codes ?? [],
    notes: formatNotes(notes) ?? '',
  }
}

/** Returns what an entry is booked to. Some entries have only the ids, which must not get lost. */
function openWork({branch, branch_id, asset, asset_id, work_order, work_order_id, job, job_id}: ActiveEntry) {
  const workOrderId = work_order?.id ?? work_order?.work_order_id ?? work_order_id
  return {
    branch: branch ?? (branch_id ? {id: branch_id} : undefined),
    asset: asset ?? (asset_id ? {asset_id, custom_name: ''} : undefined),
    workOrder: workOrderId ? {...work_order, id: workOrderId} : undefined,
    job: conformJob(job) ?? (job_id ? {job_id, name: ''} : null),
  }
}

/** Returns the id of a branch. Branches in work orders have only one of the two fields. */
export const idOfBranch = (branch?: Branch | null) => branch?.id ?? branch?.branch_id

const isOfBranch = ({work_code_relationships = []}: WorkCode, branch: Branch) =>
  work_code_relationships.some(
    ({work_code_relationships_type: type, relationship_entity_id}) =>
      type === 'BRANCH' && relationship_entity_id === idOfBranch(branch),
  )

/** Changes the branch. Only work codes that belong to the new branch stay. */
export const chooseBranch = (branch: Branch, workCodes: WorkCode[]): Partial<WorkForm> => ({
  branch,
  workCodes: workCodes.filter(code => isOfBranch(code, branch)),
})

/** Sets the work order, and with it the branch and the asset. */
export function chooseWorkOrder(workOrder: WorkOrder, branch?: Branch | null): Partial<WorkForm> {
  const isElsewhere = workOrder.branch && idOfBranch(workOrder.branch) !== idOfBranch(branch)
  return {
    workOrder,
    ...(isElsewhere && {branch: workOrder.branch, workCodes: []}),
    ...(workOrder.asset_id && workOrder.asset && {asset: workOrder.asset}),
  }
}

/**
 * Replaces work codes by their complete records in `offered`, the list of the branch and the job. A code that the list
 * lacks stays, because the form must not drop what was recorded or chosen.
 */
export const completeCodes = (codes: WorkCode[], offered: WorkCode[] = []) =>
  codes.map(code => offered.find(({work_code_id}) => work_code_id === code.work_code_id) ?? code)

type Part = {
  label: string
  fields: (keyof WorkForm)[]
  describe: (form: WorkForm) => string
  /** The value to compare in two forms, if not the descriptions. */
  read?: (form: WorkForm) => unknown
}

/** Changes are merged in these parts. Fields of one part belong together, so they must come from a single user. */
const PARTS: Part[] = [
  {label: 'Status', fields: ['segment'], describe: ({segment}) => SEGMENTS[segment].title},
  {
    label: 'Time',
    fields: ['startTime', 'endTime', 'recordedStart', 'recordedEnd', 'isTimeChosen'],
    describe: ({startTime, endTime}) => `${formatDayAndTime(startTime)} - ${formatDayAndTime(endTime)}`,
  },
  {
    label: 'Work',
    fields: ['branch', 'asset', 'workOrder', 'job', 'workCodes'],
    describe: ({branch, asset, workOrder, job, workCodes}) =>
      [branch?.name, asset?.custom_name, workOrder?.id, formatJobLabel(job), concatenateCodesLabel(workCodes)]
        .filter(Boolean)
        .join(', '),
    read: form => ({...workOf(form), notes: undefined}),
  },
  {label: 'Notes', fields: ['notes'], describe: ({notes}) => safeGuardString(notes)},
]

/**
 * Puts the user's changes into the server's latest record. Returns
 * - `form`: the latest record with the user's changes,
 * - `conflicts`: what both the user and somebody else have changed,
 * - `seen`: the form to compare with next time, if the caller doesn't tell the user of `conflicts`.
 */
export function mergeChanges(form: WorkForm, opened: WorkForm, latest: WorkForm) {
  const differing = (one: WorkForm, other: WorkForm) =>
    PARTS.filter(({describe, read = describe}) => JSON.stringify(read(one)) !== JSON.stringify(read(other)))
  const own = differing(form, opened)
  const fields = own.flatMap(part => part.fields)
  const withOwn = (from: WorkForm): WorkForm => ({
    ...latest,
    ...Object.fromEntries(fields.map(field => [field, from[field]])),
  })
  const merged = withOwn(form)
  const open = [opened, merged].map(other => differing(latest, other))
  const conflicts = own.filter(part => open.every(parts => parts.includes(part)))
  return {
    form: merged,
    seen: withOwn(opened),
    conflicts: conflicts.map(({label, describe}) => `${label}: ${describe(latest) || 'none'}`),
  }
}

export const workOf = ({branch, asset, workOrder, job, workCodes, notes}: WorkForm) => ({
  asset_id: asset?.asset_id,
  branch_id: idOfBranch(branch),
  job_id: job?.job_id ?? null,
  notes: notes ? safeGuardString(notes) : undefined,
  work_code_ids: workCodes.length > 0 ? workCodes.map(({work_code_id}) => work_code_id) : null,
  work_order_id: workOrder?.id ?? null,
})

export const appendsOf = ({branch, asset, workOrder, job, workCodes}: WorkForm) => ({
  asset,
  branch,
  job,
  workCodes,
  workOrder,
})

/** Makes the request for past time. Removed values are sent as empty, because values that are left out stay. */
export function revisionOf(form: WorkForm, isUpdate: boolean): Revision {
  const {eventType} = SEGMENTS[form.segment]
  const work = workOf(form)
  const emptied = isUpdate && {asset_id: work.asset_id ?? null, notes: work.notes ?? ''}
  return {
    end_date: form.endTime.toISOString(),
    event_type_id: TIME_TRACKING_EVENT_TYPES[eventType],
    source_application_id: SOURCE_APPLICATION_ID,
    start_date: form.startTime.toISOString(),
    ...(form.segment === 0 && {...work, ...emptied}),
  }
}
