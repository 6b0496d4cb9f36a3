import {useQuery} from '@tanstack/react-query'

import {loadClock} from '@/api/thunks/clock'
import type {UserStatus} from '@/api-types/time'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {isMissingStatus} from '../clockState'
import {timeCardsQueryClient} from '../queryClient'
import {USER_STATUS_QUERY_KEY} from './queryKeys'

/** How long a clock state stays cached, and the time between two reports of the user's position. */
export const API_CALL_GATE = 120_000

/**
 * Loads the user's clock into the store, and again when the time cards are reloaded. The result tells only whether this is
 * under way or has failed.
 */
export function useLoadClock() {
  const dispatch = useAppDispatch()
  return useQuery({
    queryKey: [USER_STATUS_QUERY_KEY],
    queryFn: () => dispatch(loadClock()).then(() => true),
    gcTime: API_CALL_GATE,
  })
}

/** Returns whether the user is on the clock. */
export function useUserStatus() {
  const {isLoading, refetch} = useLoadClock()
  const status = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus.status)
  const data = isMissingStatus(status) ? undefined : (status as UserStatus)
  return {data, isLoading: isLoading && !data, refetch}
}

export const invalidateUserStatus = () =>
  timeCardsQueryClient.invalidateQueries({queryKey: [USER_STATUS_QUERY_KEY]})
