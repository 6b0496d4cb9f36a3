import {combineReducers, type Action} from 'redux'

import {auth} from './auth'
import {loading} from './loading'
import {toast} from './toast'

const slices = combineReducers({
  auth,
  loading,
  toast,
})

export type StoreState = ReturnType<typeof slices>

export const APP_RESET = 'APP / RESET'
/** Sign-out: nothing of this user may stay for the next. */
export const resetAppState = () => ({type: APP_RESET})

export function rootReducer(state: StoreState | undefined, action: Action<string>) {
  return slices(action.type === APP_RESET ? undefined : state, action)
}
