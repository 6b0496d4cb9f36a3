import type {Store} from 'redux'

import {getItem, setItem} from '@/config/deviceStore'
import {logError} from '@/platform/logError'

import {authRestore, type AuthState} from './auth'
import type {StoreState} from './rootReducer'
import type {AppDispatch} from './thunks'

const STORAGE_KEY = 'root'

/** The fields that the device keeps. Tokens are fetched again at each start, and the addresses belong to the build. */
const SAVED_FIELDS = ['user', 'userId', 'errorMessage', 'didResetPassword'] as const

function savedPart(auth: Partial<AuthState> = {}): Partial<AuthState> {
  return Object.fromEntries(
    SAVED_FIELDS.filter(field => auth[field] != null).map(field => [field, auth[field]]),
  )
}

function read(text: string): Partial<AuthState> {
  try {
    return savedPart(JSON.parse(text).auth)
  } catch (error) {
    logError('Stored sign-in', {error})
    return {}
  }
}

const write = (auth: AuthState) => JSON.stringify({auth: savedPart(auth)})

/** Keeps the signed-in user on the device, from one start of the app to the next. */
export function createPersistor(store: Store<StoreState> & {dispatch: AppDispatch}) {
  // Begins with the initial state, as if the device held it. If reading fails, nothing is then written until a real
  // change, and the stored user stays.
  let onDevice = write(store.getState().auth)
  let lastSeen: AuthState | undefined
  let writing = Promise.resolve()

  function save() {
    const {auth} = store.getState()
    if (auth === lastSeen) return
    lastSeen = auth
    const text = write(auth)
    if (text === onDevice) return
    onDevice = text
    writing = writing.then(() => setItem(STORAGE_KEY, text))
  }

  // Inside a thunk, because a thunk changes nothing after a sign-out: a user who has signed out must not be restored.
  const restored = store.dispatch(async (dispatch, getState) => {
    const text = await getItem(STORAGE_KEY)
    if (text) {
      onDevice = text
      const isSignedIn = getState().auth.apiToken !== ''
      if (!isSignedIn) dispatch(authRestore(read(text)))
    }
    save()
    store.subscribe(save)
  })

  return {
    /** Resolves after all changes so far have been written to the device. */
    settled: () => restored.then(() => writing),
  }
}
