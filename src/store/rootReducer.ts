import {combineReducers, type Action} from 'redux'

import {apiAssetFilters} from './apiAssetFilters'
import {apiAssets} from './apiAssets'
import {assets} from './assets'
import {assetStatuses} from './assetStatuses'
import {auth} from './auth'
import {branches} from './branches'
import {companyKeypadCodes} from './companyKeypadCodes'
import {companyTrackers} from './companyTrackers'
import {diagnosticCodes} from './diagnosticCodes'
import {geofences} from './geofences'
import {keypadCodes} from './keypadCodes'
import {loading} from './loading'
import {photoUploads} from './photoUploads'
import {rentals} from './rentals'
import {getUnsentEntries, putSignedOutEntries, signedOutEntries} from './signedOutEntries'
import {taskEntries} from './taskEntries'
import {timecards} from './timecards'
import {toast} from './toast'
import {trips} from './trips'
import {velloqs} from './velloqs'
import {workOrders} from './workOrders'

const slices = combineReducers({
  api: combineReducers({assets: apiAssets, assetFilters: apiAssetFilters}),
  assets,
  assetStatuses,
  auth,
  branches,
  companyKeypadCodes,
  companyTrackers,
  diagnosticCodes,
  geofences,
  keypadCodes,
  signedOutEntries,
  loading,
  photoUploads,
  velloqs,
  rentals,
  taskEntries,
  timecards,
  toast,
  trips,
  workOrders,
})

export type StoreState = ReturnType<typeof slices>

export const APP_RESET = 'APP / RESET'
/**
 * Empties the store at a sign-out, because the next user must not see anything of this one. Task entries that are not
 * sent yet wait in `signedOutEntries` until their user signs in again.
 */
export const resetAppState = () => ({type: APP_RESET})

export function rootReducer(state: StoreState | undefined, action: Action<string>) {
  if (!state || action.type !== APP_RESET) return slices(state, action)
  const {userId} = state.auth
  return {
    ...slices(undefined, action),
    signedOutEntries: userId
      ? signedOutEntries(state.signedOutEntries, putSignedOutEntries(userId, getUnsentEntries(state)))
      : state.signedOutEntries,
  }
}
