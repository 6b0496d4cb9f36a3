import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {showClock} from '@/api/thunks/clock'
import {clockOnce} from '@/api/thunks/timeOnce'
import type {TimeCardEntry} from '@/api-types/time'
import {useAppDispatch} from '@/store/hooks'

import {getEventStatusTypeFromTypeId, OFF_STATE} from '../clockState'
import {convertCamelToSnakeCase} from '../texts'
import {useInvalidateTime} from './queryKeys'
import {invalidateUserStatus} from './userStatus'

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

/**
 * Clocks in or out, or begins a break, but only once, however often the user presses. The clock shows the event when the
 * server has accepted it. After a failure the clock is loaded again, because the event may have been saved.
 */
export function useCreateEvent() {
  const dispatch = useAppDispatch()
  const invalidateTime = useInvalidateTime()
  const [clock] = useState(clockOnce)
  return useMutation({
    mutationFn: ({eventRequest, check}: ClockEvent) => dispatch(clock(eventRequest, check)),
    onSuccess(_, {eventRequest, activeEntryAppends}) {
      const event_type = getEventStatusTypeFromTypeId(eventRequest.event_type_id) ?? OFF_STATE
      const entry = convertCamelToSnakeCase({...activeEntryAppends, ...eventRequest, event_type})
      dispatch(showClock(event_type, event_type === OFF_STATE ? null : entry))
      invalidateTime()
    },
    onError: () => void invalidateUserStatus(),
  })
}
