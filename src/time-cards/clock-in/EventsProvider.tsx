import {createContext, type PropsWithChildren, useContext} from 'react'

import {CHANGE_FAILED} from '@/api/FetchWrapper'
import {reasonOf} from '@/api/thunks/timeTracking'

import {BREAK_STATE, getEventTypeIdFromStatusType, OFF_STATE, ON_STATE} from '../clockState'
import {type ActiveEntryAppends, type EventRequest, useCreateEvent} from '../queries/clockEvents'
import {SOURCE_APPLICATION_ID} from '../requests'

type Stamp = 'event_date' | 'event_type_id' | 'source_application_id'

type Work = {
  eventRequest: Omit<EventRequest, Stamp> & Partial<Pick<EventRequest, Stamp>>
  /** The records behind its ids. */
  activeEntryAppends?: ActiveEntryAppends
}

/** Resolves to nothing once the server has written it down, else to the reason why it hasn't, for the user to read. */
type Outcome = Promise<string | undefined>

type ClockActions = {
  /** An event is under way. */
  isPending: boolean
  /** Also ends a break, and changes what the user works on. */
  clockIn: (work: Work) => Outcome
  goOnBreak: (work: Work) => Outcome
  clockOut: () => Outcome
}

const nothing = async () => undefined
const Events = createContext<ClockActions>({
  isPending: false,
  clockIn: nothing,
  goOnBreak: nothing,
  clockOut: nothing,
})

/** The user's clock, for the page with its buttons. One event goes out at a time. */
export const useEvents = () => useContext(Events)

export function EventsProvider({children}: PropsWithChildren) {
  const {mutateAsync, isPending} = useCreateEvent()

  const send = async (state: string, {eventRequest, ...appends}: Work): Outcome => {
    const event = {
      ...eventRequest,
      event_date: new Date().toISOString(),
      event_type_id: getEventTypeIdFromStatusType(state),
      source_application_id: SOURCE_APPLICATION_ID,
    }
    try {
      await mutateAsync({eventRequest: event, ...appends})
      return undefined
    } catch (error) {
      return reasonOf(error) ?? CHANGE_FAILED
    }
  }

  return (
    <Events.Provider
      value={{
        isPending,
        clockIn: work => send(ON_STATE, work),
        goOnBreak: work => send(BREAK_STATE, work),
        clockOut: () => send(OFF_STATE, {eventRequest: {}}),
      }}
    >
      {children}
    </Events.Provider>
  )
}
