import {getItem, setItem} from '@/config/deviceStore'

import {KernelAuthentication} from './KernelAuthentication'

/**
 * Reads a value that the signed-in user has stored. Returns undefined if another user has stored it. A sign-out erases
 * such values, but a mimicry link changes the user without a sign-out.
 */
export async function readOwn<Value>(key: string): Promise<Value | undefined> {
  try {
    const {userId, value} = JSON.parse((await getItem(key)) ?? '{}')
    return userId === KernelAuthentication.getUserId() ? value : undefined
  } catch {
    return undefined // cut off while it was written
  }
}

/** Stores a value for the signed-in user. Other users of this device don't get it from `readOwn`. */
export const writeOwn = (key: string, value: unknown) =>
  setItem(key, JSON.stringify({userId: KernelAuthentication.getUserId(), value}))
