import {useNavigation} from '@react-navigation/native'
import {useIsMutating} from '@tanstack/react-query'
import {createContext, type PropsWithChildren, useContext, useRef, useState} from 'react'

import {refusalOf, refuse} from '@/api/request/fetchAndValidate'
import {TIME_FAILED} from '@/api/thunks/timeRequests'
import {reasonOf} from '@/api/thunks/timeTracking'
import {useAppDispatch} from '@/store/hooks'
import {dismissError, displayToast} from '@/store/toast'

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
import {
  type ActiveEntryAppends,
  CLOCK_EVENT_KEY,
  type EventRequest,
  useCreateEvent,
} from '../queries/clockEvents'
import {readUserStatus} from '../queries/userStatus'
import {SOURCE_APPLICATION_ID} from '../requests'

type Stamp = 'event_date' | 'event_type_id' | 'source_application_id'

type Work = {
  eventRequest: Omit<EventRequest, Stamp> & Partial<Pick<EventRequest, Stamp>>
  /** The records behind its ids. */
  activeEntryAppends?: ActiveEntryAppends
}

/** Resolves to nothing once the server has written it down, else to the reason why it hasn't, for the user to read. */
type Outcome = Promise<string | undefined>

/** Yields nothing if the user would rather not. */
type GetWork = () => Promise<Work | undefined>

type ClockActions = {
  /** An event is under way. */
  isPending: boolean
  /** Of somebody off the clock. */
  clockIn: (work: GetWork) => Outcome
  /** Of somebody on the clock. */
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

/** The user's clock, for the page with its buttons. One event goes out at a time. */
export const useEvents = () => useContext(Events)

const explain = (state: string) =>
  `You are already ${getPastTenseVerbsFromStatus(state).toLowerCase()}, so nothing was changed.`

export function EventsProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {mutateAsync} = useCreateEvent()
  const underWay = useRef<Outcome>(undefined)
  const [isBusy, setIsBusy] = useState(false)
  // The user may have left the page while an event was under way, and come back.
  const isPending = useIsMutating({mutationKey: CLOCK_EVENT_KEY}) > 0 || isBusy

  const send = async (
    state: string,
    {eventRequest, ...appends}: Work,
    pressedAt: Date,
    check?: () => Promise<unknown>,
  ): Outcome => {
    const event = {
      ...eventRequest,
      event_date: pressedAt.toISOString(),
      event_type_id: getEventTypeIdFromStatusType(state),
      source_application_id: SOURCE_APPLICATION_ID,
    }
    try {
      await mutateAsync({eventRequest: event, ...appends, check})
      return undefined
    } catch (error) {
      return reasonOf(error) ?? TIME_FAILED
    }
  }

  /** From the state that the page shows to the next one, unless the user is there already. */
  const moveOn = async (state: string, getWork: GetWork): Outcome => {
    const pressedAt = new Date()
    const current = (await readUserStatus())?.time_tracking_state
    if (current === state) return undefined
    if (current && isOff(current)) return explain(current)
    const work = await getWork()
    return work && send(state, work, pressedAt)
  }

  /** Begins work. A form may have been open for long: who was clocked out meanwhile must not be on paid time again. */
  const begin = async (getWork: GetWork, isFrom: (state: string) => boolean): Outcome => {
    const pressedAt = new Date()
    const work = await getWork()
    const check = async () => {
      const current = (await readUserStatus())?.time_tracking_state
      if (current && !isFrom(current)) refuse(explain(current))
    }
    return work && send(ON_STATE, work, pressedAt, check)
  }

  const runAlone = async (run: () => Outcome): Outcome => {
    dispatch(dismissError()) // of an earlier try
    setIsBusy(true)
    const reason = await run().catch(error => refusalOf(error) ?? TIME_FAILED)
    underWay.current = undefined
    setIsBusy(false)
    // Whoever has pressed "Clock-out" and gone elsewhere would take it for done.
    if (reason && !navigation.isFocused()) dispatch(displayToast(`Time Cards: ${reason}`, 'error'))
    return reason
  }
  // A second press may come before the buttons are drawn anew.
  const once = (run: () => Outcome) => (underWay.current ??= runAlone(run))

  return (
    <Events.Provider
      value={{
        isPending,
        clockIn: getWork => once(() => begin(getWork, state => isOff(state) || hasNoStatus(state))),
        changeWork: getWork => once(() => begin(getWork, isOn)),
        goOnBreak: getWork => once(() => moveOn(BREAK_STATE, getWork)),
        endBreak: getWork => once(() => moveOn(ON_STATE, getWork)),
        clockOut: () => once(() => moveOn(OFF_STATE, async () => ({eventRequest: {}}))),
      }}
    >
      {children}
    </Events.Provider>
  )
}
