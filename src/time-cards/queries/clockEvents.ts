import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import {clockOnce} from '@/api/thunks/timeTracking'
import type {TimeCardEntry} from '@/api-types/time'
import {useAppDispatch} from '@/store/hooks'

import {getEventStatusTypeFromTypeId, OFF_STATE} from '../clockState'
import {setActiveEntry} from './activeEntry'
import {useInvalidateTime} from './queryKeys'
import {invalidateUserStatus, setUserStatus} from './userStatus'

type Work = Pick<TimeCardEntry, 'asset_id' | 'branch_id' | 'job_id' | 'work_order_id' | 'location_name'>

export type EventRequest = Work & {
  event_date: string
  event_type_id: number
  source_application_id: number
  /** null where the device has no position. A clock-out carries none. */
  latitude?: number | null
  longitude?: number | null
  work_code_ids?: number[] | null
  notes?: string
}

/** The records behind the ids of an event, to be shown until the server's own entry is here. */
export type ActiveEntryAppends = Pick<TimeCardEntry, 'asset' | 'branch' | 'job'> & {
  workCodes?: TimeCardEntry['work_codes']
  workOrder?: TimeCardEntry['work_order']
}

type ClockEvent = {eventRequest: EventRequest; activeEntryAppends?: ActiveEntryAppends}

/**
 * Clocks in or out, or begins a break: once, however often the user presses. Once the server has accepted that, the
 * cached clock says so too. After a failure the clock is read anew, for nobody knows what has become of the event.
 */
export function useCreateEvent() {
  const dispatch = useAppDispatch()
  const invalidateTime = useInvalidateTime()
  const [clock] = useState(clockOnce)
  return useMutation({
    mutationFn: ({eventRequest}: ClockEvent) => dispatch(clock(eventRequest)),
    onSuccess(_, {eventRequest, activeEntryAppends}) {
      invalidateTime()
      const event_type = getEventStatusTypeFromTypeId(eventRequest.event_type_id) ?? OFF_STATE
      setUserStatus(event_type)
      setActiveEntry(event_type === OFF_STATE ? null : {...activeEntryAppends, ...eventRequest, event_type})
    },
    onError: () => void invalidateUserStatus(),
  })
}
