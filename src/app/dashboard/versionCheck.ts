import {Platform} from 'react-native'

import {device} from '@/platform/device'
import {checkStoreVersion} from '@/platform/storeVersion'

export const DEFAULT_ANDROID_STORE_URL = 'https://play.google.com/store/apps/details?id=com.corvane.ambrel'
export const DEFAULT_IOS_STORE_URL = 'https://apps.apple.com/us/search?term=ambrel'

/** The id by which the app stores know this app. */
export const getDefaultPackageName = () => device.appId

export const getDefaultStoreUrl = () =>
  Platform.OS === 'ios' ? DEFAULT_IOS_STORE_URL : DEFAULT_ANDROID_STORE_URL

/** Whether the store holds a newer version than the one installed. */
export const checkVersion = async (packageName = getDefaultPackageName()) => checkStoreVersion({packageName})
