import {useQuery} from '@tanstack/react-query'

import type {TimeTrackingState, UserStatus} from '@/api-types/time'

import {getNewStatus} from '../clockState'
import {readNow, timeCardsQueryClient} from '../queryClient'
import {own, request} from '../requests'
import {invalidateActiveEntry} from './activeEntry'
import {USER_STATUS_QUERY_KEY} from './queryKeys'

/** How long a clock state stays cached, and the time between two reports of the user's position. */
export const API_CALL_GATE = 120_000

/** Loads the status without changing the cache, so that no screen is drawn again. */
export const requestUserStatus = () => request.get<UserStatus>(own('/status'))

export async function fetchUserStatus() {
  const status = await requestUserStatus()
  void invalidateActiveEntry()
  return status
}

const statusQuery = {queryKey: [USER_STATUS_QUERY_KEY], queryFn: fetchUserStatus, gcTime: API_CALL_GATE}

export const useUserStatus = () => useQuery(statusQuery)

export const readUserStatus = () => readNow(statusQuery)

export const getHeldStatus = () => timeCardsQueryClient.getQueryData<UserStatus>([USER_STATUS_QUERY_KEY])
export const getHeldState = () => getHeldStatus()?.time_tracking_state

export const setUserStatus = (state: TimeTrackingState) =>
  timeCardsQueryClient.setQueryData<UserStatus>([USER_STATUS_QUERY_KEY], held => getNewStatus(held, state))

/** Reloads the status, and with it the active entry. */
export const invalidateUserStatus = () =>
  timeCardsQueryClient.invalidateQueries({queryKey: [USER_STATUS_QUERY_KEY]})
