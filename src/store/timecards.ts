import type {AssetTimecard} from '@/api-types/assets'
import type {TimeTrackingPreferences} from '@/api-types/time'
import {sortByDateDesc} from '@/utils/dates'
import {toDate} from '@/utils/toDate'

import {slice, none} from './slice'
import type {Table} from './tables'

/** Here a timecard tells how long a machine ran. The user's own time is in src/time-cards, and in `timeTracking`. */
export const initialState = {
  preferences: {fetching: false, preferences: null as TimeTrackingPreferences | null},
  /** For each asset, the days on which it was used, the newest first. */
  timecards: {} as Table<AssetTimecard[]>,
  isFetching: false,
}

const {on, reducer} = slice(initialState)
export const timecards = reducer

const secondOf = ({date}: AssetTimecard) => Math.floor((toDate(date)?.getTime() ?? 0) / 1000)

/** Keeps one card for each day. A new card replaces the stored one, because the machine may have run since then. */
function withNewCards(stored: AssetTimecard[] = [], incoming: AssetTimecard[]) {
  const cards = new Map<number, AssetTimecard>()
  for (const card of [...incoming, ...stored]) {
    if (!cards.has(secondOf(card))) cards.set(secondOf(card), card)
  }
  return sortByDateDesc([...cards.values()])
}

export const SET_TIMECARDS = 'TIMECARDS / SET TIMECARDS'
export const setTimecards = on(
  SET_TIMECARDS,
  (data: AssetTimecard[], assetId: number) => ({data, assetId}),
  (state, {data, assetId}) => ({
    timecards: {...state.timecards, [assetId]: withNewCards(state.timecards[assetId], data)},
  }),
)

export const TIMECARDS_SET_FETCHING = 'TIMECARDS / SET FETCHING'
export const timecardsSetFetching = on(TIMECARDS_SET_FETCHING, (isFetching: boolean) => ({isFetching}))

export const FETCHING_TIME_TRACKING_PREFERENCES = 'TIMECARDS / FETCHING TIME TRACKING PREFERENCES'
export const fetchingTimeTrackingPreferences = on(
  FETCHING_TIME_TRACKING_PREFERENCES,
  none,
  ({preferences}) => ({preferences: {...preferences, fetching: true}}),
)

export const SET_TIME_TRACKING_PREFERENCES = 'TIMECARDS / SET TIME TRACKING PREFERENCES'
export const setTimeTrackingPreferences = on(
  SET_TIME_TRACKING_PREFERENCES,
  (preferences: TimeTrackingPreferences | null) => ({preferences}),
  (_, {preferences}) => ({preferences: {fetching: false, preferences}}),
)

export const FETCHING_TIME_TRACKING_PREFERENCES_ERROR = 'TIMECARDS / FETCHING TIME TRACKING PREFERENCES ERROR'
export const fetchingTimeTrackingPreferencesError = on(
  FETCHING_TIME_TRACKING_PREFERENCES_ERROR,
  none,
  ({preferences}) => ({preferences: {...preferences, fetching: false}}),
)
