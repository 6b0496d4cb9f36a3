import {useNavigation} from '@react-navigation/native'
import {useIsMutating} from '@tanstack/react-query'
import {createContext, type PropsWithChildren, useContext, useRef, useState} from 'react'

import {noteChange} from '@/api/request/changesUnderWay'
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
  /** The records to which the ids of the request belong. */
  activeEntryAppends?: ActiveEntryAppends
}

/** Resolves to undefined if the server has saved the event, or else to the reason for the user. */
type Outcome = Promise<string | undefined>

/** Resolves to undefined if the user cancels. */
type GetWork = () => Promise<Work | undefined>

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

/** Returns what the user can do with the clock. Only one event is sent at a time. */
export const useEvents = () => useContext(Events)

const explain = (state: string) =>
  `You are already ${getPastTenseVerbsFromStatus(state).toLowerCase()}, so nothing was changed.`

export function EventsProvider({children}: PropsWithChildren) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {mutateAsync} = useCreateEvent()
  const underWay = useRef<Outcome>(undefined)
  const [isBusy, setIsBusy] = useState(false)
  // `useIsMutating` also knows of an event that was sent before the user left the page and came back.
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

  /** Changes the clock state. Sends nothing if the user is already in the new state, or was clocked out elsewhere. */
  const moveOn = async (state: string, getWork: GetWork): Outcome => {
    const pressedAt = new Date()
    const current = (await readUserStatus())?.time_tracking_state
    if (current === state) return undefined
    if (current && isOff(current)) return explain(current)
    const work = await getWork()
    return work && send(state, work, pressedAt)
  }

  /** Begins work. A user who was clocked out while the form was open must not get back on paid time. */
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
    dispatch(dismissError()) // the banner of an earlier try
    setIsBusy(true)
    const reason = await run().catch(error => refusalOf(error) ?? TIME_FAILED)
    underWay.current = undefined
    setIsBusy(false)
    // A user who presses "Clock-out" and leaves the page would otherwise think that it has worked.
    if (reason && !navigation.isFocused()) dispatch(displayToast(`Time Cards: ${reason}`, 'error'))
    return reason
  }
  // A second press may come before the buttons are disabled.
  const once = (run: () => Outcome) => {
    if (!underWay.current) {
      underWay.current = runAlone(run)
      void noteChange(underWay.current.then(reason => reason && refuse(reason)))
    }
    return underWay.current
  }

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
