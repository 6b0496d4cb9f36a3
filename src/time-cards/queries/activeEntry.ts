import type {TimeCardEntry} from '@/api-types/time'
import {useAppSelector} from '@/store/hooks'

import {useLoadClock} from './userStatus'

/**
 * The entry that is running on the user's clock. Right after a clock event, it holds only what the device knows, with
 * `event_date` instead of `start_date`.
 */
export type ActiveEntry = Partial<TimeCardEntry> & {event_date?: string}

/** Returns what the user is working on, as far as it is known. */
export function useUserActiveEntry() {
  const {isFetching, isError, refetch} = useLoadClock()
  const data: ActiveEntry | null | undefined = useAppSelector(
    ({workOrders}) => workOrders.timeTrackingStatus.activeEntry,
  )
  return {data, isFetching, isError, refetch}
}
