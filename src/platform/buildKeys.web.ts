import Constants from 'expo-constants'

import type {BuildKeys} from './buildKeys.types'

declare global {
  // Whoever serves the exported app may set it in the page, so that one export runs against any servers.
  var ambrelBuildKeys: BuildKeys | undefined
}

export const buildKeys: BuildKeys = {
  ...Constants.expoConfig?.extra?.buildKeys,
  ...globalThis.ambrelBuildKeys,
}
