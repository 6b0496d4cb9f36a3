import type {Action} from 'redux'

type Change<State, Payload> = (state: State, payload: Payload) => Partial<State>

/** A payload that can be laid over the state as it is. */
type Members<State, Payload> = {[Key in keyof Payload]: Key extends keyof State ? State[Key] : never}

export type ActionCreator<Args extends unknown[], Payload> = (...args: Args) => Action<string> & Payload

/** The payload of an action that needs none. */
export const none = () => ({})

/** Lays changed members over a state. A change that changes nothing keeps the object, so nobody redraws. */
export function withChanges<State extends object>(state: State, changes: Partial<State>): State {
  for (const key in changes) {
    if (!Object.is(changes[key], state[key])) return {...state, ...changes}
  }
  return state
}

/**
 * A slice of the store as a table. Each row, `on(type, payload, change)`, gives the action creator: its
 * arguments make the payload, and `change` names the members that become something else. Without `change`,
 * the payload is these members.
 */
export function createSlice<State extends object>(initialState: State) {
  const changes = new Map<string, Change<State, any>>()

  function on<Args extends unknown[], Payload>(
    type: string,
    payload: (...args: Args) => Payload & Members<State, Payload>,
  ): ActionCreator<Args, Payload>
  function on<Args extends unknown[], Payload>(
    type: string,
    payload: (...args: Args) => Payload,
    change: Change<State, Payload>,
  ): ActionCreator<Args, Payload>
  function on(
    type: string,
    payload: (...args: unknown[]) => object,
    change: Change<State, any> = (_, members) => members,
  ) {
    changes.set(type, change)
    return (...args: unknown[]) => ({type, ...payload(...args)})
  }

  function reducer(state: State | undefined = initialState, action: Action<string>): State {
    const change = changes.get(action.type)
    if (!change) return state
    const {type, ...payload} = action
    return withChanges(state, change(state, payload))
  }

  return {on, reducer}
}
