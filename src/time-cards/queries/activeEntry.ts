import {useQuery} from '@tanstack/react-query'

import type {TimeCardEntry, UserStatus} from '@/api-types/time'

import {isOff, isUserClockedIn, isUserOnBreak} from '../clockState'
import {getTopOfHourIsoStringFromDate, TWO_DAYS_IN_MILLISECONDS} from '../dates'
import {readNow, timeCardsQueryClient} from '../queryClient'
import {convertCamelToSnakeCase} from '../texts'
import {USER_ACTIVE_ENTRY_QUERY_KEY} from './queryKeys'
import {fetchEntries} from './userEntries'

/**
 * The entry that is running on the user's clock. Right after a clock event, it holds only what the device knows, with
 * `event_date` instead of `start_date`.
 */
export type ActiveEntry = Partial<TimeCardEntry> & {event_date?: string}

const isRunning = (status?: UserStatus) =>
  Boolean(status && (isUserClockedIn(status) || isUserOnBreak(status)))

export const getCurrentTimeEntry = (entries: TimeCardEntry[], status?: UserStatus): ActiveEntry | null =>
  (isRunning(status) && entries.filter(({event_type}) => !isOff(event_type)).at(-1)) || null

export const fetchActiveEntry = async (status: UserStatus | undefined, startDate: string) =>
  getCurrentTimeEntry(await fetchEntries({startDate}), status)

const activeEntryQuery = (status?: UserStatus) => ({
  queryKey: [USER_ACTIVE_ENTRY_QUERY_KEY],
  queryFn: () =>
    fetchActiveEntry(status, getTopOfHourIsoStringFromDate(Date.now() - TWO_DAYS_IN_MILLISECONDS)),
})

export const useUserActiveEntry = (status?: UserStatus) =>
  useQuery({...activeEntryQuery(status), staleTime: 1_800_000, enabled: isRunning(status)})

export const readActiveEntry = (status?: UserStatus) => readNow(activeEntryQuery(status))

/** Puts an entry into the cache. Its own keys may be in camel case. */
export const setActiveEntry = (entry: object | null) =>
  timeCardsQueryClient.setQueryData<ActiveEntry | null>(
    [USER_ACTIVE_ENTRY_QUERY_KEY],
    entry && convertCamelToSnakeCase(entry),
  )

export const invalidateActiveEntry = () =>
  timeCardsQueryClient.invalidateQueries({queryKey: [USER_ACTIVE_ENTRY_QUERY_KEY]})
