import AsyncStorage from '@react-native-async-storage/async-storage'

import {logError} from '@/platform/logError'

export const STORAGE_KEYS = {
  RECENT_SEARCHES: 'RECENT_SEARCHES',
  ASSET_FILTERS_STATE: 'ASSET_FILTERS_STATE',
  WORK_ORDER_PHOTOS: 'WORK_ORDER_PHOTOS',
  THEME: 'THEME',
} as const

/** Runs one operation of the store. Logs a failure and then returns undefined, so callers need no catch. */
async function orLog<T>(operation: () => Promise<T>, name: string, message: string): Promise<T | undefined> {
  try {
    return await operation()
  } catch (error) {
    logError(name, {error, name, message})
  }
}

/** Reads a value that must not get lost. Rejects if that fails, while `getItem` only logs the failure. */
export const readOrFail = (key: string) => AsyncStorage.getItem(key)
/** Stores a value that must not get lost. Rejects if that fails, while `setItem` only logs the failure. */
export const writeOrFail = (key: string, value: string) => AsyncStorage.setItem(key, value)

/** Whether the store is empty. Rejects if the device can't read it. */
export const isEmptyOrFail = async () => (await AsyncStorage.getAllKeys()).length === 0

export async function setItem(key: string, value = '') {
  await orLog(
    () => AsyncStorage.setItem(key, value),
    'AsyncStorage - Set Item',
    `Unable to write to AsyncStorage - ${key}`,
  )
}

/** Returns the stored text, or undefined if there is none or if it could not be read. */
export async function getItem(key: string) {
  const text = await orLog(
    () => AsyncStorage.getItem(key),
    'AsyncStorage - Get Item',
    `Unable to get AsyncStorage entry - ${key}`,
  )
  return text ?? undefined
}

/** Reads a value that `setValue` has stored. Returns undefined if there is none, or if it is damaged. */
export async function getValue<Value>(key: string): Promise<Value | undefined> {
  try {
    const stored = JSON.parse((await getItem(key)) ?? '')
    // Some versions of the app have stored the user's id with the value.
    return 'userId' in stored ? stored.value : stored
  } catch {
    return undefined
  }
}

export const setValue = (key: string, value: unknown) => setItem(key, JSON.stringify(value))

export async function removeItem(key: string) {
  await orLog(
    () => AsyncStorage.removeItem(key),
    'AsyncStorage - Remove Item',
    `Unable to remove AsyncStorage entry - ${key}`,
  )
}

export async function multiRemove(keys: string[] = []) {
  await orLog(
    () => AsyncStorage.multiRemove(keys),
    'AsyncStorage - Remove Multiple Items',
    `Unable to remove AsyncStorage entries - ${keys.join(', ')}`,
  )
}

export async function clear() {
  await orLog(() => AsyncStorage.clear(), 'AsyncStorage - Clear', 'Unable to clear AsyncStorage')
}

export default {setItem, getItem, removeItem, multiRemove, clear}
