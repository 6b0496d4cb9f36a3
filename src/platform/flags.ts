import type {ReactNativeLDClient} from '@launchdarkly/react-native-client-sdk'

import type {CreateFlagClient} from './flags.types'

/** The longest time that a user waits for the flags. After that, the app uses those that it has kept from before. */
const IDENTIFY_TIMEOUT_S = 15

export const createFlagClient: CreateFlagClient = () => {
  let client: ReactNativeLDClient | undefined
  async function close() {
    // Don't wait for this. The client first sends its statistics, which never ends if the connection has gone silent.
    client?.close().catch(() => {})
    client = undefined
  }
  return {
    close,
    async configure({mobileKey}, context) {
      void close()
      if (!mobileKey) return true
      const sdk = await import('@launchdarkly/react-native-client-sdk')
      const created = new sdk.ReactNativeLDClient(mobileKey, sdk.AutoEnvAttributes.Disabled, {
        // A question of the phone, such as for the position, sends the app to the background while it starts. The client
        // would then stop asking, and pass the kept flags off as today's.
        runInBackground: true,
      })
      client = created
      // Without `waitForNetworkResults`, the app would get the kept flags now, and today's flags at the next start.
      // After the time-out, `identifyResult` does not reject, as `identify` would: `allFlags` then returns the kept
      // flags.
      const options = {timeout: IDENTIFY_TIMEOUT_S, waitForNetworkResults: true}
      const {status} = await created.identifyResult(context, options)
      // Otherwise, the service would not list this user, and nobody could choose them for a new feature.
      void created.flush()
      // An open connection would cost battery all day, also in the pocket. After a time-out, the app itself asks again.
      await created.setConnectionMode('offline')
      return status === 'completed'
    },
    allFlags: async () => client?.allFlags() ?? {},
  }
}
