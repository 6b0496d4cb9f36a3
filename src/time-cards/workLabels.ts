import type {TimeTrackingJob, WorkCode} from '@/api-types/time'

type Labelled = {name?: string | null; custom_id?: string | null; job_id?: number | null} | null

/** What a company calls a job or a work code by, else the number that the server knows a job by. */
export const formatJobID = (record?: Labelled) => record?.custom_id || record?.job_id || ''

/** "Turnpike Bridge (J7001)". A work code is written the same way. */
export function formatJobLabel(record?: Labelled, fallback = '') {
  const id = formatJobID(record)
  const label = [record?.name, record?.name && id ? `(${id})` : id].filter(Boolean).join(' ')
  return label || fallback
}

/** A job as time entries name it: the list of jobs calls its `job_id` by another name. */
export function conformJob(job?: TimeTrackingJob | null): TimeTrackingJob | null {
  if (!job) return null
  const {id, ...rest} = job
  return {...rest, job_id: job.job_id ?? id}
}

/** "Field repair (1020)". Some companies tell codes by what each branch joins them to. */
export const formatCodeLabel = (code?: WorkCode | null, isUsingJoinedCodes = false, fallback = '') =>
  code ? formatJobLabel({name: code.name, custom_id: idOfCode(code, isUsingJoinedCodes)}) : fallback

export const idOfCode = ({joined_code, custom_id}: WorkCode, isUsingJoinedCodes: boolean) =>
  isUsingJoinedCodes ? joined_code : custom_id

export const concatenateCodesLabel = (codes?: WorkCode[] | null, isUsingJoinedCodes = false, fallback = '') =>
  codes?.map(code => formatCodeLabel(code, isUsingJoinedCodes)).join(', ') || fallback
