const IDLE = 'idle'
const FETCHING = 'fetching'

export const REQUEST_STATUSES = {idle: IDLE, fetching: FETCHING} as const

/** Two screens may load at the same time. The status is "fetching" until the last of the running requests has ended. */
export type RequestStatus = {status: typeof IDLE | typeof FETCHING; running: number}

export const nothingRuns: RequestStatus = {status: IDLE, running: 0}

export const began = ({running}: RequestStatus): RequestStatus => ({status: FETCHING, running: running + 1})

/** Ends a request and stores what it has loaded. Changes nothing if no request was running. */
export function ended<State extends RequestStatus>(state: State, loaded?: Partial<State>): Partial<State> {
  if (state.running === 0) return state
  const running = state.running - 1
  return {...loaded, status: running > 0 ? FETCHING : IDLE, running} as Partial<State>
}
