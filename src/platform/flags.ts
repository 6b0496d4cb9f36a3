import type {ReactNativeLDClient} from '@launchdarkly/react-native-client-sdk'

import type {CreateFlagClient} from './flags.types'

/** A user waits no longer than this for the flags of a slow connection; those kept from before then serve. */
const IDENTIFY_TIMEOUT_S = 15

export const createFlagClient: CreateFlagClient = () => {
  let client: ReactNativeLDClient | undefined
  async function close() {
    // Nobody waits for it: it first sends what it has counted, which never ends on a connection that went silent.
    client?.close().catch(() => {})
    client = undefined
  }
  return {
    close,
    async configure({mobileKey}, context) {
      void close()
      if (!mobileKey) return true
      const sdk = await import('@launchdarkly/react-native-client-sdk')
      const created = new sdk.ReactNativeLDClient(mobileKey, sdk.AutoEnvAttributes.Disabled)
      client = created
      // Else the kept flags would come first, and today's only at the next start. After the time-out this doesn't
      // reject, as `identify` would: `allFlags` then gives the kept ones.
      const options = {timeout: IDENTIFY_TIMEOUT_S, waitForNetworkResults: true}
      const {status} = await created.identifyResult(context, options)
      return status === 'completed'
    },
    allFlags: async () => client?.allFlags() ?? {},
  }
}
