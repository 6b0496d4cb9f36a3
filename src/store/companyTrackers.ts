import type {TrackerRecord} from '@/api-types/assets'

import {slice} from './slice'

export const TRACKER_TYPES = {assigned: 'assigned', unassigned: 'unassigned'} as const

/** Only the unassigned trackers are kept. */
const {on, reducer} = slice({unassigned: {isFetching: false, trackers: [] as TrackerRecord[]}})
export const companyTrackers = reducer

type TrackerType = keyof typeof TRACKER_TYPES

export const COMPANY_TRACKERS_FETCHING = 'COMPANY TRACKERS / FETCHING'
export const toggleIsFetching = on(
  COMPANY_TRACKERS_FETCHING,
  ({isFetching, trackerType = 'unassigned'}: {isFetching: boolean; trackerType?: TrackerType}) => ({
    isFetching,
    trackerType,
  }),
  ({unassigned}, {isFetching}) => ({unassigned: {...unassigned, isFetching}}),
)

export const COMPANY_TRACKERS_SET = 'COMPANY TRACKERS / SET'
export const setCompanyTrackers = on(
  COMPANY_TRACKERS_SET,
  ({trackers, trackerType = 'unassigned'}: {trackers: TrackerRecord[]; trackerType?: TrackerType}) => ({
    trackers,
    trackerType,
  }),
  ({unassigned}, {trackers}) => ({unassigned: {...unassigned, trackers}}),
)

export const COMPANY_TRACKERS_ASSIGN = 'COMPANY TRACKERS / ASSIGN'
export const assignTracker = on(
  COMPANY_TRACKERS_ASSIGN,
  ({trackerId}: {trackerId: number}) => ({trackerId}),
  ({unassigned}, {trackerId}) => ({
    unassigned: {
      ...unassigned,
      trackers: unassigned.trackers.filter(tracker => tracker.tracker_id !== trackerId),
    },
  }),
)
