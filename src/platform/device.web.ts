import Constants from 'expo-constants'

import type {Device} from './device.types'

/** The shorter side from which Android counts a screen as a tablet's. */
const TABLET_SHORT_SIDE = 600

const config = Constants.expoConfig

export const device: Device = {
  appName: config?.name ?? '',
  appVersion: config?.version ?? '',
  appId: config?.android?.package ?? '',
  isTablet: () => Math.min(window.innerWidth, window.innerHeight) >= TABLET_SHORT_SIDE,
  // A window has the shape that its user gave it.
  lockToPortrait: async () => {},
  unlockOrientation: async () => {},
}
