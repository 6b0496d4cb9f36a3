import * as Application from 'expo-application'
import * as ExpoDevice from 'expo-device'
import * as ScreenOrientation from 'expo-screen-orientation'

import type {Device} from './device.types'

export const device: Device = {
  appName: Application.applicationName ?? '',
  appVersion: Application.nativeApplicationVersion ?? '',
  appId: Application.applicationId ?? '',
  isTablet: () => ExpoDevice.deviceType === ExpoDevice.DeviceType.TABLET,
  lockToPortrait: () => ScreenOrientation.lockAsync(ScreenOrientation.OrientationLock.PORTRAIT_UP),
  unlockOrientation: () => ScreenOrientation.unlockAsync(),
}
