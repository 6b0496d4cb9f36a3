import {Platform} from 'react-native'

import {device} from './device'
import {isNewerVersion} from './isNewerVersion'
import type {CheckStoreVersion} from './storeVersion.types'

type StoreEntry = {version: string; storeUrl: string}

async function askAppStore(packageName: string): Promise<StoreEntry | undefined> {
  const response = await fetch(`https://itunes.apple.com/lookup?bundleId=${encodeURIComponent(packageName)}`)
  const [app] = (await response.json()).results ?? []
  return app && {version: app.version, storeUrl: app.trackViewUrl}
}

/** Reads the version from the app's page in the Play Store, because Google has no address that returns only this. */
async function askPlayStore(packageName: string): Promise<StoreEntry | undefined> {
  const storeUrl = `https://play.google.com/store/apps/details?id=${encodeURIComponent(packageName)}`
  const page = await (await fetch(`${storeUrl}&hl=en`)).text()
  const version = /\[\[\["(\d+(?:\.\d+)+)"\]\]/.exec(page)?.[1]
  return version === undefined ? undefined : {version, storeUrl}
}

export const checkStoreVersion: CheckStoreVersion = async ({packageName}) => {
  const entry = await (Platform.OS === 'ios' ? askAppStore(packageName) : askPlayStore(packageName))
  return entry && {isNeeded: isNewerVersion(entry.version, device.appVersion), storeUrl: entry.storeUrl}
}
