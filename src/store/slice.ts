import type {Action} from 'redux'

type Change<State, Payload> = (state: State, payload: Payload) => Partial<State>

/** A payload that consists of members of the state. */
type Members<State, Payload> = {[Key in keyof Payload]: Key extends keyof State ? State[Key] : never}

export type ActionCreator<Args extends unknown[], Payload> = (...args: Args) => Action<string> & Payload

/** For actions without a payload. */
export const none = () => ({})

/** Returns the state with the changes. If nothing changes, returns the state itself, so that no screen is redrawn. */
export function withChanges<State extends object>(state: State, changes: Partial<State>): State {
  for (const key in changes) {
    if (!Object.is(changes[key], state[key])) return {...state, ...changes}
  }
  return state
}

/**
 * Makes a slice of the store: its reducer, and `on`, which adds an action. `on(type, payload, change)` returns the
 * action creator: `payload` makes the content of the action from its arguments. `change` gets the state and this
 * content, and returns the members of the state that change. Without `change`, the content is stored as it is.
 * This is not Redux Toolkit's `createSlice`: the content of our actions stands beside their `type`, not in `payload`.
 */
export function slice<State extends object>(initialState: State) {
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
