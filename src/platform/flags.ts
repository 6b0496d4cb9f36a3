import type {ReactNativeLDClient} from '@launchdarkly/react-native-client-sdk'

import type {CreateFlagClient} from './flags.types'

/** A user waits no longer than this for the flags of a slow connection; those kept from before then serve. */
const IDENTIFY_TIMEOUT_S = 15

export const createFlagClient: CreateFlagClient = () => {
  let client: ReactNativeLDClient | undefined
  return {
    async close() {
      const closing = client
      client = undefined
      await closing?.close()
    },
    async configure({mobileKey}, context) {
      if (!mobileKey) return
      const sdk = await import('@launchdarkly/react-native-client-sdk')
      const created = new sdk.ReactNativeLDClient(mobileKey, sdk.AutoEnvAttributes.Disabled)
      client = created
      await created.identify(context, {timeout: IDENTIFY_TIMEOUT_S})
    },
    allFlags: async () => client?.allFlags() ?? {},
  }
}
