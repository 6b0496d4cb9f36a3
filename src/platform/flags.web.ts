import type {CreateFlagClient} from './flags.types'
import {ask} from './localPlatform'

/** Where the flags of the last answer outlive a reload, as long as the session does. */
const KEPT = 'flags'

export const createFlagClient: CreateFlagClient = () => {
  let userKey: string | undefined
  let flags: Record<string, unknown> = {}
  return {
    async close() {
      userKey = undefined
      flags = {}
      sessionStorage.removeItem(KEPT)
    },
    async configure(_config, {key}) {
      userKey = key
      try {
        const answer = (await ask<typeof flags>(`/flags?key=${encodeURIComponent(key)}`)) ?? {}
        // Of a user who has gone meanwhile nothing is kept.
        if (userKey !== key) return false
        flags = answer
        sessionStorage.setItem(KEPT, JSON.stringify({key, flags}))
        return true
      } catch (error) {
        const kept = JSON.parse(sessionStorage.getItem(KEPT) ?? '{}')
        if (kept.key !== key) throw error
        flags = kept.flags
        return false
      }
    },
    allFlags: async () => flags,
  }
}
