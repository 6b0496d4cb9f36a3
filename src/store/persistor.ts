import type {Store} from 'redux'

import {getItem, setItem} from '@/config/deviceStore'
import {logError} from '@/platform/logError'

import {authRestore, type AuthState} from './auth'
import type {StoreState} from './rootReducer'
import type {AppDispatch} from './thunks'

const STORAGE_KEY = 'root'

/** Not the tokens, which come anew at each start, nor the server addresses, which belong to the build. */
const SAVED_FIELDS = ['user', 'userId', 'errorMessage', 'didResetPassword'] as const

function savedPart(auth: Partial<AuthState> = {}): Partial<AuthState> {
  return Object.fromEntries(SAVED_FIELDS.filter(field => field in auth).map(field => [field, auth[field]]))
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

/** Keeps who is signed in on the device, from one start of the app to the next. */
export function createPersistor(store: Store<StoreState> & {dispatch: AppDispatch}) {
  // As if the device held what we begin with: should reading fail, the stored user stays until a real change.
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

  // A thunk, so that a sign-out in the meantime calls off the restoring too.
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
    /** Resolves when the device holds all that has changed so far. */
    settled: () => restored.then(() => writing),
  }
}
