import type {SecureStore} from './secureStore.types'

// Session storage keeps the values after a reload, but not after the browser window is closed.
export const secureStore: SecureStore = {
  getItem: async key => sessionStorage.getItem(key),
  setItem: async (key, value) => sessionStorage.setItem(key, value),
  removeItem: async key => sessionStorage.removeItem(key),
}
