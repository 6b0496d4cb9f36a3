import type {AssetRecord} from '@/api-types/assets'

import {slice, none} from './slice'
import {replaceRows, tableBy, withoutRow, type Table} from './tables'

/** The asset records that `fetchAssetsByAssetIds` has loaded. No screen reads them: screens read the `assets` slice. */
const {on, reducer} = slice({
  byAssetId: {} as Table<AssetRecord>,
  isCreating: false,
  isFetching: false,
  /** When records last came, in milliseconds since 1970. */
  lastUpdated: 0,
})
export const apiAssets = reducer

export const ASSETS_SET_ASSETS = 'ASSETS / SET ASSETS'
export const setAssets = on(
  ASSETS_SET_ASSETS,
  (assets: AssetRecord[], date: number = Date.now()) => ({assets, date}),
  // `setAssets` of the `assets` slice makes an action of this type too, but without a list.
  (state, {assets, date}) =>
    Array.isArray(assets)
      ? {byAssetId: replaceRows(state.byAssetId, tableBy('asset_id', assets)), lastUpdated: date}
      : state,
)

export const ASSETS_SET_ASSET = 'ASSETS / SET ASSET'
export const setAsset = on(
  ASSETS_SET_ASSET,
  (assetId: number, asset: AssetRecord, date: number = Date.now()) => ({assetId, asset, date}),
  ({byAssetId}, {assetId, asset, date}) => ({
    byAssetId: replaceRows(byAssetId, {[assetId]: asset}),
    lastUpdated: date,
  }),
)

export const ASSETS_REMOVE_ASSET = 'ASSETS / REMOVE ASSET'
export const removeAsset = on(
  ASSETS_REMOVE_ASSET,
  (assetId: number) => ({assetId}),
  ({byAssetId}, {assetId}) => ({byAssetId: withoutRow(byAssetId, assetId)}),
)

export const ASSETS_CLEAR_ASSETS = 'ASSETS / CLEAR ASSETS'
export const clearAssets = on(ASSETS_CLEAR_ASSETS, none, () => ({byAssetId: {}}))

export const ASSETS_SET_IS_CREATING = 'ASSETS / SET IS CREATING'
export const setIsCreating = on(ASSETS_SET_IS_CREATING, (isCreating: boolean) => ({isCreating}))

export const ASSETS_SET_IS_FETCHING = 'ASSETS / SET IS FETCHING'
export const setIsFetching = on(ASSETS_SET_IS_FETCHING, (isFetching: boolean) => ({isFetching}))
