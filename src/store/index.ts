import {applyMiddleware, legacy_createStore as createStore} from 'redux'

import {createPersistor} from './persistor'
import {rootReducer} from './rootReducer'
import {thunks} from './thunks'

export {resetAppState} from './rootReducer'

const store = createStore(rootReducer, applyMiddleware(thunks))

export default {store, persistor: createPersistor(store)}
