import type {AssetRecord} from '@/api-types/assets'

import type {EntityTables} from './entities'
import {slice} from './slice'
import {mergeRows, newest, withIds, type Table} from './tables'

/** Removes repeated values. The first of them stays. */
export const dedupeArray = <Value>(values: Value[] = []) => [...new Set(values)]

export const mergeAsset = <Asset extends object>(stored?: Asset, incoming?: Partial<Asset>) =>
  ({...stored, ...incoming}) as Asset

const {on, reducer} = slice({
  assets: {} as Table<AssetRecord>,
  /** The ids of the loaded assets, in the order in which they first came. */
  assetsById: [] as number[],
  isFetching: false,
})
export const assets = reducer

export const SET_ASSETS = 'ASSETS / SET ASSETS'
export const setAssets = on(
  SET_ASSETS,
  (data?: EntityTables) => ({data}),
  // `setAssets` of the `apiAssets` slice makes an action of this type too, but without `data`.
  (state, {data}) => {
    const incoming = withIds(data?.assets)
    const ids = dedupeArray([...state.assetsById, ...Object.keys(incoming).map(Number)])
    return {assets: mergeRows(state.assets, incoming), assetsById: newest(state.assetsById, ids)}
  },
)

export const UPDATE_ASSET = 'ASSETS / UPDATE ASSET'
export const updateAsset = on(
  UPDATE_ASSET,
  (id: number, data: Partial<AssetRecord>) => ({id, data}),
  (state, {id, data}) => ({assets: mergeRows(state.assets, {[id]: data as AssetRecord})}),
)

export const ASSET_IS_FETCHING = 'ASSETS / SET FETCHING STATUS'
export const updateFetchingStatus = on(ASSET_IS_FETCHING, (isFetching: boolean = true) => ({isFetching}))
