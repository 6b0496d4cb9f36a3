import {useQuery} from '@tanstack/react-query'

import {withTimeout} from '@/api/request/withTimeout'
import type {TimeCardEntry} from '@/api-types/time'

import {ONE_DAY_IN_MILLISECONDS} from '../dates'
import {JOIN, reloadAll, timeCardsQueryClient} from '../queryClient'
import {own, request} from '../requests'
import {USER_ENTRIES_QUERY_KEY} from './queryKeys'

type Range = {
  startDate?: string
  endDate?: string
  /** Also loads time off the clock. */
  isFetchingAllEventTypes?: boolean
}

/** Loads the user's time entries. The oldest entry comes first. */
export const fetchEntries = async ({startDate, endDate, isFetchingAllEventTypes = false}: Range) =>
  (await request.get<TimeCardEntry[] | null>(own('/entries'), {
    start_date: startDate,
    end_date: endDate || undefined,
    event_type_ids: isFetchingAllEventTypes ? [1, 2, 3] : undefined,
  })) ?? []

/** Loads an entry and its neighbours. The range is a day wider at each end, because the entry may have been moved. */
export function fetchEntriesAround({start_date, end_date}: Partial<TimeCardEntry>) {
  const at = (date: string | null | undefined, days: number) =>
    new Date((date ? Date.parse(date) : Date.now()) + days * ONE_DAY_IN_MILLISECONDS).toISOString()
  return fetchEntries({
    startDate: at(start_date, -1),
    endDate: at(end_date, 1),
    isFetchingAllEventTypes: true,
  })
}

export const useUserEntries = ({enabled = true, ...range}: Range & {enabled?: boolean}) =>
  useQuery({
    queryKey: [USER_ENTRIES_QUERY_KEY, range.startDate, range.endDate],
    queryFn: () => fetchEntries(range),
    enabled: Boolean(range.startDate) && enabled,
  })

/**
 * Reloads the time cards after a change. Resolves when the entries are here, because a form that closes earlier would
 * show the old time. If they can't be loaded soon, their screen tells the user.
 */
export async function reloadTimeCards() {
  void reloadAll(JOIN)
  await withTimeout(timeCardsQueryClient.invalidateQueries({queryKey: [USER_ENTRIES_QUERY_KEY]}, JOIN))
}
