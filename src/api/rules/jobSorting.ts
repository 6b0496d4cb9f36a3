import type {TimeTrackingJob as Job} from '@/api-types/time'

/** Sorts the list itself, by character codes: "Z" comes before "a". Items without a name come first. */
export const sortAlphabetically = <Item extends object>(list: Item[], key = 'name') =>
  list.sort((a, b) => ((a[key as keyof Item] ?? '') > (b[key as keyof Item] ?? '') ? 1 : -1))

export const filterJobsBasedOnWorkCodeIDs = (jobs: Job[], ids?: number[]) =>
  ids?.length
    ? jobs.filter(({work_codes = []}) => work_codes.some(({work_code_id}) => ids.includes(work_code_id)))
    : jobs

/** Returns each job, followed by its phases. */
export const markAndSortPhases = (jobs: Job[]) =>
  jobs
    .filter(job => !job.parent_job_id)
    .flatMap(job => [job, ...(job.child_jobs ?? []).map(phase => ({...phase}))])

/** Filters and sorts jobs for the job picker. If the work codes of a job match, its phases stay too. */
export const filterAndSortJobs = <Jobs extends Job[] | undefined>(jobs: Jobs, ids?: number[]) =>
  (jobs && markAndSortPhases(filterJobsBasedOnWorkCodeIDs(sortAlphabetically([...jobs]), ids))) as Jobs
