import {createAppStore} from './createAppStore'

export {resetAppState} from './rootReducer'

/** The one store of the running app. */
const StoreAndPersistor = createAppStore()

export default StoreAndPersistor
