import type {Action, Middleware} from 'redux'

import {cancelWork} from '@/kernel/cancelWork'

import {APP_RESET, type StoreState} from './rootReducer'

export type AppThunk<Result = void> = (dispatch: AppDispatch, getState: () => StoreState) => Result

export type AppDispatch = {
  <Result>(thunk: AppThunk<Result>): Result
  (action: Action<string>): void
}

/**
 * Runs thunks. After a sign-out, the thunks that began before it can't change the store, because their user has left.
 * Their actions are ignored. If they dispatch another thunk, it doesn't run, and they are cancelled.
 */
export const thunks: Middleware<AppDispatch, StoreState> = ({dispatch, getState}) => {
  let signOuts = 0
  return next => action => {
    if (typeof action !== 'function') {
      if ((action as Action).type === APP_RESET) signOuts += 1
      return next(action)
    }
    const begunAfter = signOuts
    const dispatchUntilSignOut = (later: Action) => {
      if (signOuts === begunAfter) return dispatch(later)
      return typeof later === 'function' ? cancelWork() : later
    }
    return action(dispatchUntilSignOut, getState)
  }
}
