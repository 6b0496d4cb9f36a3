import {applyMiddleware, legacy_createStore as createStore} from 'redux'

import {createPersistor} from './persistor'
import {rootReducer} from './rootReducer'
import {thunks} from './thunks'
import {persistUnsentEntries} from './unsentEntries'

export function createAppStore() {
  const store = createStore(rootReducer, applyMiddleware(thunks))
  const persistor = createPersistor(store)
  persistUnsentEntries(store)
  return {store, persistor}
}
