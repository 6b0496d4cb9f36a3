import Constants from 'expo-constants'

import type {BuildKeys} from './buildKeys.types'

declare global {
  // The web server can set this in the page, so that the same exported app works with any servers.
  var ambrelBuildKeys: BuildKeys | undefined
}

export const buildKeys: BuildKeys = {
  ...Constants.expoConfig?.extra?.buildKeys,
  ...globalThis.ambrelBuildKeys,
}
