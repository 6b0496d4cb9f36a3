import {applyMiddleware, legacy_createStore as createStore} from 'redux'

import {createPersistor} from './persistor'
import {rootReducer} from './rootReducer'
import {thunks} from './thunks'
import {keepUnsentTexts} from './unsentTexts'

export function createAppStore() {
  const store = createStore(rootReducer, applyMiddleware(thunks))
  const persistor = createPersistor(store)
  keepUnsentTexts(store)
  return {store, persistor}
}
