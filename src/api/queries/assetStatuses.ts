import type {Id} from '@/api/request/resource'
import type {AssetStatusRecord, TrackerHealth} from '@/api-types/assets'

import {fetchInChunks} from './fetchInChunks'
import {getJson, postForJson} from './request'
import {type QueryOptions, useQueryFor, useUser} from './useQueryFor'

export const getAssetStatusQueryKey = (assetId?: Id | null) => ['asset-status', assetId]
export const getAssetStatusesQueryKey = (assetIds: Id[]) => ['asset-statuses', assetIds]
export const TrackerHealthQueryKey = (assetId?: Id | null) => ['tracker-health', assetId]

export const useAssetStatus = (assetId?: Id | null, options?: QueryOptions<AssetStatusRecord>) =>
  useQueryFor(assetId, getAssetStatusQueryKey(assetId), id => getJson({url: `/assets/${id}/status`}), options)

export const fetchAssetStatuses = (userId: Id, asset_ids: Id[]) =>
  postForJson<AssetStatusRecord[]>({url: `/users/${userId}/assets/statuses`, body: {asset_ids}})

export const fetchBatchedAssetsStatusesByAssetIds = (userId: Id, assetIds: Id[]) =>
  fetchInChunks(assetIds, ids => fetchAssetStatuses(userId, ids))

export function useAssetStatuses(
  assetIds: Id[],
  {enabled = true, ...options}: QueryOptions<AssetStatusRecord[]> = {},
) {
  const {user_id} = useUser()
  return useQueryFor(
    user_id,
    getAssetStatusesQueryKey(assetIds),
    userId => fetchBatchedAssetsStatusesByAssetIds(userId, assetIds),
    {...options, enabled: assetIds.length > 0 && enabled},
  )
}

export const useTrackerHealth = ({assetId}: {assetId?: Id | null}, options?: QueryOptions<TrackerHealth>) =>
  useQueryFor(
    assetId,
    TrackerHealthQueryKey(assetId),
    id => getJson({url: `/assets/${id}/tracker-health`}),
    options,
  )
