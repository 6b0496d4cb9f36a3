import type {AssetStatusRecord} from '@/api-types/assets'

import {slice} from './slice'
import {mergeFields, type Table} from './tables'

const {on, reducer} = slice({
  byAssetId: {} as Table<AssetStatusRecord>,
  isFetching: false,
  /** When statuses last came, in milliseconds since 1970. 0 if none came yet. */
  lastFetched: 0,
})
export const assetStatuses = reducer

function layOver(stored: Table<AssetStatusRecord>, statuses: AssetStatusRecord[]) {
  let table = stored
  for (const status of statuses) {
    const id = status.asset_id
    const known = table[id]
    const latest = known ? mergeFields(known, status) : status
    if (!id || latest === known) continue
    if (table === stored) table = {...stored}
    table[id] = latest
  }
  return table
}

export const ASSET_STATUSES_UPDATE_STATUSES = 'ASSET STATUSES / UPDATE STATUSES'
/** Merges each status into the stored status of its asset: fields that are missing in the new one stay. */
export const updateAssetStatuses = on(
  ASSET_STATUSES_UPDATE_STATUSES,
  (statuses: AssetStatusRecord[]) => ({statuses}),
  ({byAssetId}, {statuses}) => ({
    byAssetId: Array.isArray(statuses) ? layOver(byAssetId, statuses) : byAssetId,
    lastFetched: Date.now(),
  }),
)

export const ASSET_STATUSES_IS_FETCHING = 'ASSET STATUSES / SET FETCHING STATUS'
export const updateFetchingStatus = on(ASSET_STATUSES_IS_FETCHING, (isFetching: boolean = true) => ({
  isFetching,
}))
