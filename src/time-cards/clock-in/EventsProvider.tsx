import {createContext, type PropsWithChildren, useContext} from 'react'

import {refuse} from '@/api/request/ApiError'
import {type Clock, refetchClock, saveTime} from '@/api/thunks/clock'
import {TIME_FAILED} from '@/api/thunks/timeRequests'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {
  BREAK_STATE,
  getEventTypeIdFromStatusType,
  getPastTenseVerbsFromStatus,
  hasNoStatus,
  isOff,
  isOn,
  OFF_STATE,
  ON_STATE,
} from '../clockState'
import {type ActiveEntryAppends, type EventRequest, useCreateEvent} from '../queries/clockEvents'
import {SOURCE_APPLICATION_ID} from '../requests'

type Stamp = 'event_date' | 'event_type_id' | 'source_application_id'

type Work = {
  eventRequest: Omit<EventRequest, Stamp> & Partial<Pick<EventRequest, Stamp>>
  /** The records to which the ids of the request belong. */
  activeEntryAppends?: ActiveEntryAppends
}

/** Resolves to undefined if the server has saved the event, or else to the reason for the user. */
type Outcome = Promise<string | undefined>

/** Gets what the user is working on now, which is undefined if unknown. Resolves to undefined if the user cancels. */
type GetWork = (current: Clock['activeEntry']) => Promise<Work | undefined>

type ClockActions = {
  /** Whether an event is being sent. */
  isPending: boolean
  /** For users who are off the clock. */
  clockIn: (work: GetWork) => Outcome
  /** For users who are on the clock. */
  changeWork: (work: GetWork) => Outcome
  goOnBreak: (work: GetWork) => Outcome
  endBreak: (work: GetWork) => Outcome
  clockOut: () => Outcome
}

const nothing = async () => undefined
const Events = createContext<ClockActions>({
  isPending: false,
  clockIn: nothing,
  changeWork: nothing,
  goOnBreak: nothing,
  endBreak: nothing,
  clockOut: nothing,
})

/** Returns what the user can do with the clock. */
export const useEvents = () => useContext(Events)

const explain = (state: string) =>
  `You are already ${getPastTenseVerbsFromStatus(state).toLowerCase()}, so nothing was changed.`

export function EventsProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const {mutateAsync} = useCreateEvent()
  const isPending = useAppSelector(({workOrders}) => workOrders.timeTrackingStatus.saving)

  const send = (
    state: string,
    {eventRequest, ...appends}: Work,
    pressedAt: Date,
    check?: () => Promise<unknown>,
  ) => {
    const event = {
      ...eventRequest,
      event_date: pressedAt.toISOString(),
      event_type_id: getEventTypeIdFromStatusType(state),
      source_application_id: SOURCE_APPLICATION_ID,
    }
    return mutateAsync({eventRequest: event, ...appends, check})
  }

  /** Changes the clock state. Sends nothing if the user is already in the new state, or was clocked out elsewhere. */
  const moveOn = async (state: string, getWork: GetWork) => {
    const pressedAt = new Date()
    const {status, activeEntry} = await dispatch(refetchClock({isWorkNeeded: state !== OFF_STATE}))
    const current = status?.time_tracking_state
    if (current === state) return
    if (current && isOff(current)) refuse(explain(current))
    const work = await getWork(activeEntry)
    if (work) await send(state, work, pressedAt)
  }

  /** Begins work. A user who was clocked out while the form was open must not get back on paid time. */
  const begin = async (getWork: GetWork, isFrom: (state: string) => boolean) => {
    const pressedAt = new Date()
    const {status, activeEntry} = await dispatch(refetchClock())
    const work = await getWork(activeEntry)
    const check = async () => {
      const current = status?.time_tracking_state
      if (current && !isFrom(current)) refuse(explain(current))
    }
    if (work) await send(ON_STATE, work, pressedAt, check)
  }

  const save = (change: () => Promise<void>) => dispatch(saveTime(change, TIME_FAILED))

  return (
    <Events.Provider
      value={{
        isPending,
        clockIn: getWork => save(() => begin(getWork, state => isOff(state) || hasNoStatus(state))),
        changeWork: getWork => save(() => begin(getWork, isOn)),
        goOnBreak: getWork => save(() => moveOn(BREAK_STATE, getWork)),
        endBreak: getWork => save(() => moveOn(ON_STATE, getWork)),
        clockOut: () => save(() => moveOn(OFF_STATE, async () => ({eventRequest: {}}))),
      }}
    >
      {children}
    </Events.Provider>
  )
}
