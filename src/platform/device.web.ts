import Constants from 'expo-constants'

import type {Device} from './device.types'

/** Android treats a screen as a tablet's if its shorter side is at least this long. */
const TABLET_SHORT_SIDE = 600

const config = Constants.expoConfig

export const device: Device = {
  appName: config?.name ?? '',
  appVersion: config?.version ?? '',
  appId: config?.android?.package ?? '',
  isTablet: () => Math.min(window.innerWidth, window.innerHeight) >= TABLET_SHORT_SIDE,
  // The user decides the shape of a browser window, so these two do nothing.
  lockToPortrait: async () => {},
  unlockOrientation: async () => {},
}
