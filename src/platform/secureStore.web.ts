import type {SecureStore} from './secureStore.types'

// Session storage: it outlives a reload, as the phone's store outlives a restart, but not the browser window.
export const secureStore: SecureStore = {
  getItem: async key => sessionStorage.getItem(key),
  setItem: async (key, value) => sessionStorage.setItem(key, value),
  removeItem: async key => sessionStorage.removeItem(key),
}
