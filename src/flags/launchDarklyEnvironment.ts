import {useEffect, useState} from 'react'

import {tallibarEnvironment} from '@/analytics/tallibarEnvironment'
import type {TallibarIdentity} from '@/analytics/tallibarIdentity'
import {createFlagClient} from '@/platform/flags'
import type {FlagClient} from '@/platform/flags.types'

type Flags = Record<string, unknown>

/** The analytics package's own feature flags, for the user as the analytics know them. The app never calls `boot`. */
export function createFeatureEnv() {
  let client: FlagClient | undefined
  let flags: Flags = {}
  let listeners: (() => void)[] = []

  function log(message: string, data: unknown = flags) {
    if (tallibarEnvironment.getSilent()) return
    console.info('%c launch darkly ', 'color: white; background: #405BFF', message, data)
  }

  async function start(clientSideId: string, identity: TallibarIdentity) {
    client = createFlagClient()
    try {
      const context = {kind: 'tallibar-identity', key: identity.unique_identity, ...identity}
      await client.configure({mobileKey: clientSideId}, context)
      log(`Initialized for ${identity.unique_identity}`)
      await environment.updateFlags()
    } catch {
      log('Something went wrong!')
      console.error('Launch Darkly client failed to initialize!')
    }
  }

  const environment = {
    isReady: false,
    getClient: () => client,
    getFlags: () => flags,
    boot(identity: TallibarIdentity) {
      const clientSideId = tallibarEnvironment.getLaunchDarklyClientSideId()
      if (!clientSideId) throw new Error('Cannot boot Launch Darkly: client side id is not set!')
      return start(clientSideId, identity)
    },
    /** Loads the flags, and calls the listeners if any flag has changed. */
    async updateFlags() {
      const earlier = flags
      flags = (await client?.allFlags()) ?? {}
      const changes = Object.entries(flags).filter(([key, value]) => value !== earlier[key])
      if (changes.length === 0) return
      const noun = changes.length === 1 ? 'Flag' : 'Flags'
      log(`Updated ${changes.length} Feature ${noun}`, Object.fromEntries(changes))
      environment.isReady = true
      listeners.forEach(listener => listener())
    },
    /** Returns a function that ends the subscription. */
    subscribe(listener: () => void) {
      listeners = [...listeners, listener]
      return () => {
        const index = listeners.indexOf(listener)
        listeners = listeners.filter((_, position) => position !== index)
      }
    },
  }
  return environment
}

export const featureEnv = createFeatureEnv()

/** Returns the flags after the latest change, or undefined before the first change. */
export function useFlags() {
  const [flags, setFlags] = useState<Flags>({})
  useEffect(() => featureEnv.subscribe(() => setFlags(featureEnv.getFlags())), [])
  return Object.keys(flags).length > 0 ? flags : undefined
}

export const useFlag = (name: string) => useFlags()?.[name]
