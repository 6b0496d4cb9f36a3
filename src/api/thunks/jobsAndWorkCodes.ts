import {stringify} from 'qs'
import type {Action} from 'redux'

import type {TimeTrackingJob, WorkCode} from '@/api-types/time'
import type {AppThunk} from '@/store/thunks'
import * as stored from '@/store/timeTracking'
import {displayToast} from '@/store/toast'

import {filterAndSortJobs, sortAlphabetically} from '../rules/jobSorting'
import {request} from './timeRequests'

/** The jobs and work codes to which time can be booked. */

type ListActions<Item> = {
  clear: () => Action<string>
  start: () => Action<string>
  set: (items: Item[]) => Action<string>
  fail: () => Action<string>
  failureText: string
}

/** Makes a function that loads the list of a picker. Resolves to whether it has come. Only the last load is stored. */
function loadsList<Item>({clear, start, set, fail, failureText}: ListActions<Item>) {
  let latest: object
  return (loading: AppThunk<Promise<Item[]>>): AppThunk<Promise<boolean>> =>
    async dispatch => {
      const load = (latest = {})
      dispatch(clear())
      dispatch(start())
      try {
        const items = await dispatch(loading)
        if (load === latest) dispatch(set(items))
        return true
      } catch {
        if (load !== latest) return true
        dispatch(displayToast(failureText, 'error'))
        dispatch(fail())
        return false
      }
    }
}

const loadJobs = loadsList({
  clear: stored.clearJobs,
  start: stored.fetchingJobs,
  set: stored.setJobs,
  fail: stored.fetchingJobsError,
  failureText: 'There was a problem fetching jobs.',
})

export const fetchJobs = (workCodeIds?: number[]) =>
  loadJobs(async dispatch => {
    const jobs = await dispatch(request<TimeTrackingJob[] | undefined>('/jobs?work_codes=True'))
    return filterAndSortJobs(jobs ?? [], workCodeIds)
  })

const loadWorkCodes = loadsList({
  clear: stored.clearWorkCodes,
  start: stored.fetchingWorkCodes,
  set: stored.setWorkCodes,
  fail: stored.fetchingWorkCodesError,
  failureText: 'There was an error fetching work codes',
})

export const fetchWorkCodes = (filter: {branch_id?: number | null; job_id?: number | null} = {}) =>
  loadWorkCodes(async (dispatch, getState) => {
    const companyId = getState().auth.user.company?.company_id
    const query = stringify(filter, {addQueryPrefix: true, arrayFormat: 'repeat', encode: false})
    const path = `/time-tracking/organizations/${companyId}/work-codes${query}`
    return sortAlphabetically((await dispatch(request<WorkCode[] | undefined>(path))) ?? [])
  })
