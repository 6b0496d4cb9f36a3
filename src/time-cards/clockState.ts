import type {UserStatus} from '@/api-types/time'

/** "NONE" is the state of a user who has never clocked in. */
export const EventStatusTypeMap = {ON: 'ON', OFF: 'OFF', BREAK: 'BREAK', NONE: 'NONE'} as const

export const {ON: ON_STATE, OFF: OFF_STATE, BREAK: BREAK_STATE} = EventStatusTypeMap

enum EVENT_TYPE_ID {
  ON = 1,
  OFF = 2,
  BREAK = 3,
}

type ClockEvent = keyof typeof EVENT_TYPE_ID
type State = string | null | undefined

/** Returns 0 for a state that has no clock event. */
export const getEventTypeIdFromStatusType = (status: State) => EVENT_TYPE_ID[status as ClockEvent] ?? 0

export const getEventStatusTypeFromTypeId = (id: number) => (EVENT_TYPE_ID[id] as ClockEvent) ?? null

export const isOn = (state: State) => state === ON_STATE
export const isOff = (state: State) => state === OFF_STATE
export const isBreak = (state: State) => state === BREAK_STATE
export const hasNoStatus = (state: State) => state === EventStatusTypeMap.NONE

export const isMissingStatus = (status?: Partial<UserStatus> | null) => !status?.time_tracking_state
export const isUserClockedIn = (status: UserStatus) => isOn(status.time_tracking_state)
export const isUserOnBreak = (status: UserStatus) => isBreak(status.time_tracking_state)

/** Returns a text like "Clocked In", or an empty text for a user who has never clocked in. */
export const getPastTenseVerbsFromStatus = (state: State) =>
  ({[ON_STATE]: 'Clocked In', [OFF_STATE]: 'Clocked Out', [BREAK_STATE]: 'On Break'})[state ?? ''] ?? ''
