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

/** What the form of the time cards holds, and what becomes of it. */

type Branch = Partial<BranchRecord>
type BookedWorkOrder = Partial<WorkOrder> & {id: number}

export type WorkForm = TimeSpan & {
  segment: number
  /** What was recorded passes as it is, until the user chooses other times. */
  isTimeChosen: boolean
  /** Missing until one is chosen: then it is the user's own. */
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
  // Time that still runs would end now, be it days after its start.
  const recordedEnd = start_date ? new Date(end_date ?? getDateTimeWithoutSeconds(now)) : undefined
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

/** Some entries tell only the number of what they are booked to, which must not get lost. */
function openWork({branch, branch_id, asset, asset_id, work_order, work_order_id, job, job_id}: ActiveEntry) {
  const workOrderId = work_order?.id ?? work_order?.work_order_id ?? work_order_id
  return {
    branch: branch ?? (branch_id ? {id: branch_id} : undefined),
    asset: asset ?? (asset_id ? {asset_id, custom_name: ''} : undefined),
    workOrder: workOrderId ? {...work_order, id: workOrderId} : undefined,
    job: conformJob(job) ?? (job_id ? {job_id, name: ''} : null),
  }
}

/** Work orders leave out one of the two names of a branch's id. */
export const idOfBranch = (branch?: Branch | null) => branch?.id ?? branch?.branch_id

const isOfBranch = ({work_code_relationships = []}: WorkCode, branch: Branch) =>
  work_code_relationships.some(
    ({work_code_relationships_type: type, relationship_entity_id}) =>
      type === 'BRANCH' && relationship_entity_id === idOfBranch(branch),
  )

/** A code goes along only to a branch that it belongs to. */
export const chooseBranch = (branch: Branch, workCodes: WorkCode[]): Partial<WorkForm> => ({
  branch,
  workCodes: workCodes.filter(code => isOfBranch(code, branch)),
})

/** A work order brings its branch and its asset. */
export function chooseWorkOrder(workOrder: WorkOrder, branch?: Branch | null): Partial<WorkForm> {
  const isElsewhere = workOrder.branch && idOfBranch(workOrder.branch) !== idOfBranch(branch)
  return {
    workOrder,
    ...(isElsewhere && {branch: workOrder.branch, workCodes: []}),
    ...(workOrder.asset_id && workOrder.asset && {asset: workOrder.asset}),
  }
}

/**
 * The codes with all that the list of the branch and the job tells of them. One that it lacks stays: what was recorded or
 * chosen is not for the form to judge.
 */
export const completeCodes = (codes: WorkCode[], offered: WorkCode[] = []) =>
  codes.map(code => offered.find(({work_code_id}) => work_code_id === code.work_code_id) ?? code)

type Part = {
  label: string
  fields: (keyof WorkForm)[]
  describe: (form: WorkForm) => string
  /** What tells two forms apart, if not their descriptions. */
  read?: (form: WorkForm) => unknown
}

/** Half of one user's choice and half of another's would fit neither. */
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
 * Puts the user's changes into the latest record of the server. Of the result,
 * - `form` is that record with the user's changes,
 * - `overtaken` names what the user and somebody else have both changed. What this form itself has `sent` doesn't count,
 * - `seen` is the form to compare with next time, as long as the user has not been told of what was overtaken.
 */
export function rebase(form: WorkForm, opened: WorkForm, latest: WorkForm, sent = opened) {
  const differing = (one: WorkForm, other: WorkForm) =>
    PARTS.filter(({describe, read = describe}) => JSON.stringify(read(one)) !== JSON.stringify(read(other)))
  const own = differing(form, opened)
  const fields = own.flatMap(part => part.fields)
  const withOwn = (from: WorkForm): WorkForm => ({
    ...latest,
    ...Object.fromEntries(fields.map(field => [field, from[field]])),
  })
  const rebased = withOwn(form)
  const open = [opened, sent, rebased].map(other => differing(latest, other))
  const overtaken = own.filter(part => open.every(parts => parts.includes(part)))
  return {
    form: rebased,
    seen: withOwn(opened),
    overtaken: overtaken.map(({label, describe}) => `${label}: ${describe(latest) || 'none'}`),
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

/** Past time. Breaks carry no work. What was taken out of an entry goes as nothing: left out, it would stay. */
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
