const IDLE = 'idle'
const FETCHING = 'fetching'

export const REQUEST_STATUSES = {idle: IDLE, fetching: FETCHING} as const

/** Loads may overlap, as when two screens each ask for theirs: we are "fetching" until the last has ended. */
export type RequestStatus = {status: typeof IDLE | typeof FETCHING; running: number}

export const nothingRuns: RequestStatus = {status: IDLE, running: 0}

export const began = ({running}: RequestStatus): RequestStatus => ({status: FETCHING, running: running + 1})

/** Takes what a load has brought. Nothing is taken that no load had asked for. */
export function ended<State extends RequestStatus>(state: State, loaded?: Partial<State>): Partial<State> {
  if (state.running === 0) return state
  const running = state.running - 1
  return {...loaded, status: running > 0 ? FETCHING : IDLE, running} as Partial<State>
}
