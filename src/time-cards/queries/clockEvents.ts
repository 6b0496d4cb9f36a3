import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {clockOnce} from '@/api/thunks/timeOnce'
import type {TimeCardEntry} from '@/api-types/time'
import {useAppDispatch} from '@/store/hooks'

import {getEventStatusTypeFromTypeId, OFF_STATE} from '../clockState'
import {timeCardsQueryClient} from '../queryClient'
import {setActiveEntry} from './activeEntry'
import {USER_ACTIVE_ENTRY_QUERY_KEY, USER_STATUS_QUERY_KEY, useInvalidateTime} from './queryKeys'
import {invalidateUserStatus, setUserStatus} from './userStatus'

type Work = Pick<TimeCardEntry, 'asset_id' | 'branch_id' | 'job_id' | 'work_order_id' | 'location_name'>

export type EventRequest = Work & {
  event_date: string
  event_type_id: number
  source_application_id: number
  /** null if the device has no position. A clock-out never has a position. */
  latitude?: number | null
  longitude?: number | null
  work_code_ids?: number[] | null
  notes?: string
}

/** The records for the ids of an event. They are shown until the server's own entry is loaded. */
export type ActiveEntryAppends = Pick<TimeCardEntry, 'asset' | 'branch' | 'job'> & {
  workCodes?: TimeCardEntry['work_codes']
  workOrder?: TimeCardEntry['work_order']
}

type ClockEvent = {
  eventRequest: EventRequest
  activeEntryAppends?: ActiveEntryAppends
  /** Rejects if the clock has changed since the user saw it. */
  check?: () => Promise<unknown>
}

export const CLOCK_EVENT_KEY = ['clockEvent']
const CLOCK_KEYS = [USER_STATUS_QUERY_KEY, USER_ACTIVE_ENTRY_QUERY_KEY]

/**
 * Clocks in or out, or begins a break, but only once, however often the user presses. When the server has accepted the
 * event, the cached clock is changed. After a failure the clock is loaded again, because the event may have been saved.
 */
export function useCreateEvent() {
  const dispatch = useAppDispatch()
  const invalidateTime = useInvalidateTime()
  const [clock] = useState(clockOnce)
  return useMutation({
    mutationKey: CLOCK_EVENT_KEY,
    mutationFn: ({eventRequest, check}: ClockEvent) => dispatch(clock(eventRequest, check)),
    async onSuccess(_, {eventRequest, activeEntryAppends}) {
      // Requests from before the event may be answered after it, and would show the old clock state.
      await Promise.all(CLOCK_KEYS.map(key => timeCardsQueryClient.cancelQueries({queryKey: [key]})))
      invalidateTime()
      const event_type = getEventStatusTypeFromTypeId(eventRequest.event_type_id) ?? OFF_STATE
      setUserStatus(event_type)
      setActiveEntry(event_type === OFF_STATE ? null : {...activeEntryAppends, ...eventRequest, event_type})
    },
    onError: () => void invalidateUserStatus(),
  })
}
