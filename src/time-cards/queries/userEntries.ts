import {useQuery} from '@tanstack/react-query'

import type {TimeCardEntry} from '@/api-types/time'

import {timeCardsQueryClient} from '../queryClient'
import {own, request} from '../requests'
import {USER_ENTRIES_QUERY_KEY} from './queryKeys'

type Range = {
  startDate?: string
  endDate?: string
  /** Time off the clock too, which is left out otherwise. */
  isFetchingAllEventTypes?: boolean
}

/** The oldest entry comes first. */
export const fetchEntries = async ({startDate, endDate, isFetchingAllEventTypes = false}: Range) =>
  (await request.get<TimeCardEntry[] | null>(own('/entries'), {
    start_date: startDate,
    end_date: endDate || undefined,
    event_type_ids: isFetchingAllEventTypes ? [1, 2, 3] : undefined,
  })) ?? []

export const useUserEntries = ({enabled = true, ...range}: Range & {enabled?: boolean}) =>
  useQuery({
    queryKey: [USER_ENTRIES_QUERY_KEY, range.startDate, range.endDate],
    queryFn: () => fetchEntries(range),
    enabled: Boolean(range.startDate) && enabled,
  })

/** All that begin there, whenever they end. */
export const invalidateEntries = (startDate: string) =>
  timeCardsQueryClient.invalidateQueries({queryKey: [USER_ENTRIES_QUERY_KEY, startDate]})
