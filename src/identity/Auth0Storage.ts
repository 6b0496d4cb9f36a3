import {secureStore} from '@/platform/secureStore'

import {Auth0StorageKeyMissingError, Auth0StorageSetValueError} from './errors'

const KEYS = ['accessToken', 'refreshToken', 'idToken', 'mimicPayload'] as const

type Auth0StorageKey = (typeof KEYS)[number]

/** The tokens that are stored on this device. They stay there when the app ends, until `reset` erases them. */
export const Auth0Storage = {
  async getItemOrNull(key: Auth0StorageKey) {
    return (await secureStore.getItem(key)) || null
  },

  async getItemOrThrow(key: Auth0StorageKey) {
    const value = await Auth0Storage.getItemOrNull(key)
    if (value === null) throw new Auth0StorageKeyMissingError(key)
    return value
  },

  async setItem(key: Auth0StorageKey, value: string) {
    try {
      await secureStore.setItem(key, value)
    } catch (error) {
      throw new Auth0StorageSetValueError(key, error)
    }
  },

  /** Erases all tokens. If one can't be erased, it still erases the others and then rejects. */
  async reset() {
    const results = await Promise.allSettled(KEYS.map(key => secureStore.removeItem(key)))
    const failure = results.find(result => result.status === 'rejected')
    if (failure) throw failure.reason
  },
}
