import type {CreateFlagClient} from './flags.types'
import {ask} from './localPlatform'

/** The key under which the last flags are stored. They survive a reload, but not the end of the browser session. */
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
        // Store nothing for a user who has signed out in the meantime.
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
