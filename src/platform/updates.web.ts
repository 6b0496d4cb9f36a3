import {ask} from './localPlatform'
import type {UpdateMetadata, Updates} from './updates.types'

type Answer = Record<'running' | 'pending' | 'latest', UpdateMetadata | null>

export const updates: Updates = {
  // A browser gets the newest bundle with each load of the page.
  withUpdates: (_options, component) => component,
  getMetadata: async which => (await ask<Answer>('/updates'))?.[which] ?? null,
  restartApp: () => window.location.reload(),
}
