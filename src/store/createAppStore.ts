import {applyMiddleware, legacy_createStore as createStore} from 'redux'

import {createPersistor} from './persistor'
import {rootReducer} from './rootReducer'
import {thunks} from './thunks'

export function createAppStore() {
  const store = createStore(rootReducer, applyMiddleware(thunks))
  return {store, persistor: createPersistor(store)}
}
