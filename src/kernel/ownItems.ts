import {getItem, setItem} from '@/config/deviceStore'

import {KernelAuthentication} from './KernelAuthentication'

/**
 * What the device remembers for its user alone. A mimicry link changes the user without a sign-out, after which the
 * device would have forgotten it.
 */
export async function readOwn<Value>(key: string): Promise<Value | undefined> {
  try {
    const {userId, value} = JSON.parse((await getItem(key)) ?? '{}')
    return userId === KernelAuthentication.getUserId() ? value : undefined
  } catch {
    return undefined // cut off while it was written
  }
}

export const writeOwn = (key: string, value: unknown) =>
  setItem(key, JSON.stringify({userId: KernelAuthentication.getUserId(), value}))
