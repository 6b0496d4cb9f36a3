import type {TimeTrackingJob, WorkCode} from '@/api-types/time'

type Labelled = {name?: string | null; custom_id?: string | null; job_id?: number | null} | null

/** The company's own number for a job or a work code, or else the server's id of the job. */
export const formatJobID = (record?: Labelled) => record?.custom_id || record?.job_id || ''

/** Writes "Turnpike Bridge (J7001)" for a job. Also works for work codes. */
export function formatJobLabel(record?: Labelled, fallback = '') {
  const id = formatJobID(record)
  const label = [record?.name, record?.name && id ? `(${id})` : id].filter(Boolean).join(' ')
  return label || fallback
}

/** Returns a job with `job_id`, as time entries have it. In the list of jobs, this field is called `id`. */
export function conformJob(job?: TimeTrackingJob | null): TimeTrackingJob | null {
  if (!job) return null
  const {id, ...rest} = job
  return {...rest, job_id: job.job_id ?? id}
}

/** Writes "Field repair (1020)". Some companies use `joined_code` instead of `custom_id`. */
export const formatCodeLabel = (code?: WorkCode | null, isUsingJoinedCodes = false, fallback = '') =>
  code ? formatJobLabel({name: code.name, custom_id: idOfCode(code, isUsingJoinedCodes)}) : fallback

export const idOfCode = ({joined_code, custom_id}: WorkCode, isUsingJoinedCodes: boolean) =>
  isUsingJoinedCodes ? joined_code : custom_id

export const concatenateCodesLabel = (codes?: WorkCode[] | null, isUsingJoinedCodes = false, fallback = '') =>
  codes?.map(code => formatCodeLabel(code, isUsingJoinedCodes)).join(', ') || fallback
