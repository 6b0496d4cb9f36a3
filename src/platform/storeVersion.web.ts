import {ask} from './localPlatform'
import type {CheckStoreVersion} from './storeVersion.types'

export const checkStoreVersion: CheckStoreVersion = ({packageName}) =>
  ask(`/store-version?package=${encodeURIComponent(packageName)}`)
