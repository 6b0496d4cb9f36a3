import type {CreateFlagClient} from './flags.types'
import {ask} from './localPlatform'

export const createFlagClient: CreateFlagClient = () => {
  let flags: Record<string, unknown> = {}
  return {
    async close() {
      flags = {}
    },
    async configure(_config, context) {
      flags = (await ask(`/flags?key=${encodeURIComponent(context.key)}`)) ?? {}
    },
    allFlags: async () => flags,
  }
}
