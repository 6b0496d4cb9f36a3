import {
  type InfiniteData,
  useInfiniteQuery,
  type UseInfiniteQueryOptions,
  useQueryClient,
} from '@tanstack/react-query'

import type {Id} from '@/api/request/resource'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {AssetRecord} from '@/api-types/assets'
import type {Coordinates} from '@/api-types/people'

import {fetchInChunks} from './fetchInChunks'
import {getJson, postForJson, request, type RequestSettings} from './request'
import {useInvalidatingMutation} from './useInvalidatingMutation'
import {type QueryOptions, useQueryFor, useUser, withFields} from './useQueryFor'

/** The fields that the asset search can look into. */
export const USER_ASSET_SEARCH_BY = {
  MAKE: 'equipment_make',
  MODEL: 'equipment_model',
  CUSTOM_MODEL: 'custom_model',
  VIN: 'vin',
  CUSTOM_NAME: 'custom_name',
  SERIAL_NUMBER: 'serial_number',
  ASSET_ID: 'asset_id',
} as const
export type AssetSearchField = (typeof USER_ASSET_SEARCH_BY)[keyof typeof USER_ASSET_SEARCH_BY]

export const ASSET_SEARCH_QUERY_LIMIT = 100

/** The categories of the filtered assets. */
export const RECOGNIZED_ASSET_FILTERS = {
  assetStatus: 'asset_status',
  attributes: 'attributes',
  trackerHealth: 'tracker_health',
  assetHealth: 'asset_health',
  rental: 'rental',
  asset: 'asset',
  group: 'group',
  branch: 'branch',
  assetType: 'asset_type',
  trackers: 'trackers',
} as const
export type AssetFilterCategory = (typeof RECOGNIZED_ASSET_FILTERS)[keyof typeof RECOGNIZED_ASSET_FILTERS]

/** The name of the mask that says which fields of an asset are loaded. */
export type AssetView = keyof typeof XFieldsMasks.assets

export type AssetSearchResult = {
  data: AssetRecord[]
  metadata: {page: number; size: number; total_count: number}
}

/** The cache key of an asset. Without a `view`, the keys of all its views begin with it. */
export const ASSET_QUERY_KEY = (assetId?: Id | null, view?: AssetView) => [
  'asset',
  assetId,
  ...(view ? [view] : []),
]

type AssetQuery = {assetId?: Id | null; requestType?: AssetView}

export const useAsset = (
  {assetId, requestType = 'container'}: AssetQuery,
  options?: QueryOptions<AssetRecord>,
) =>
  useQueryFor(
    assetId,
    ASSET_QUERY_KEY(assetId, requestType),
    id => getJson({url: `/assets/${id}`, opts: withFields(XFieldsMasks.assets[requestType])}),
    options,
  )

export const getUserAssets = (userId: Id | undefined, queryParams: object, opts?: RequestSettings) =>
  getJson<AssetSearchResult>({url: `/users/${userId}/assets/search`, queryParams, opts})

type SearchOptions = Pick<
  UseInfiniteQueryOptions<
    AssetSearchResult,
    Error,
    InfiniteData<AssetSearchResult, number>,
    [string, AssetSearch],
    number
  >,
  'getNextPageParam' | 'enabled' | 'staleTime' | 'placeholderData'
>
type AssetSearch = {query: string; field?: AssetSearchField}

/** Searches the user's assets for a text in one of their fields, page by page. Cancels searches that nobody needs. */
export function useAssetSearch(search: AssetSearch, options: SearchOptions) {
  const {user_id} = useUser()
  return useInfiniteQuery({
    ...options,
    queryKey: ['assetSearch', search],
    initialPageParam: 1,
    queryFn: ({pageParam: page, signal}) =>
      getUserAssets(
        user_id,
        {
          value: search.query.toLowerCase(),
          field: search.field ?? USER_ASSET_SEARCH_BY.CUSTOM_NAME,
          page,
          size: ASSET_SEARCH_QUERY_LIMIT,
        },
        {...withFields(XFieldsMasks.assets.picker), signal},
      ),
  })
}

export const fetchBatchedAssetsByAssetIds = (userId: Id, assetIds: Id[], mask: string) =>
  fetchInChunks<AssetRecord>(assetIds, asset_ids =>
    postForJson({url: `/users/${userId}/assets/all`, body: {asset_ids}, opts: withFields(mask)}),
  )

export const QUERY_KEY = (assetIds: Id[], view: AssetView) => [assetIds, view]

type BatchQuery = {assetIds: Id[]; requestType?: AssetView}

/** Loads assets by their ids. `useAsset` then finds each of them in the cache. */
export function useBatchedAssetsQuery(
  {assetIds, requestType = 'container'}: BatchQuery,
  {enabled = true, ...options}: QueryOptions<AssetRecord[]> = {},
) {
  const {user_id} = useUser()
  const cache = useQueryClient()
  async function fetchAssets(userId: Id) {
    const assets = await fetchBatchedAssetsByAssetIds(userId, assetIds, XFieldsMasks.assets[requestType])
    for (const asset of assets) cache.setQueryData(ASSET_QUERY_KEY(asset.asset_id, requestType), asset)
    return assets
  }
  return useQueryFor(user_id, QUERY_KEY(assetIds, requestType), fetchAssets, {
    ...options,
    enabled: assetIds.length > 0 && enabled,
  })
}

type NameAnswer = {is_asset_custom_name_taken: boolean}

/** Whether an asset has this name already. The answer may change at any moment, so don't keep it. */
export async function isCustomNameTaken(custom_name: string) {
  const answer = await postForJson<NameAnswer>({
    url: '/fleet/assets/is-custom-name-taken',
    body: {custom_name},
  })
  return answer.is_asset_custom_name_taken
}

export function useFilteredAssets(
  {filters}: {filters: AssetFilterCategory[]},
  options?: QueryOptions<unknown>,
) {
  const {user_id} = useUser()
  const categories = filters.join('-')
  return useQueryFor(
    user_id,
    ['filtered-assets', user_id, categories],
    id => getJson({url: `/users/${id}/filtered/assets`, queryParams: {categories, threaded_fetch: true}}),
    options,
  )
}

type Surroundings = {coordinates?: Coordinates; radius: number; includeAll?: boolean}

export async function fetchNearbyAssets(
  companyId: Id,
  {coordinates, radius, includeAll = false}: Surroundings,
): Promise<unknown> {
  if (!coordinates) throw new Error('There is no position to look around.')
  const {latitude, longitude} = coordinates
  return getJson({
    url: `/companies/${companyId}/assets-nearby`,
    queryParams: {company_id: companyId, range_miles: radius, latitude, longitude, include_all: includeAll},
  })
}

export function useNearbyAssets(
  {location, radius, includeAll}: Omit<Surroundings, 'coordinates'> & {location?: Coordinates},
  options?: QueryOptions<unknown>,
) {
  const {company_id} = useUser()
  return useQueryFor(
    company_id,
    ['assets-nearby', location, radius, includeAll],
    id => fetchNearbyAssets(id, {coordinates: location, radius, includeAll}),
    options,
  )
}

export async function createAsset(userId: Id | undefined, payload: object) {
  if (!userId) throw new Error('You must have a proper User ID to create an asset')
  const asset = await postForJson<AssetRecord>({url: `/users/${userId}/assets`, body: payload})
  if (!asset.asset_id) throw new Error('The answer holds no asset')
  return asset
}

type AssetChange = {assetId: Id; payload: object}

export const updateAsset = ({assetId, payload}: AssetChange) =>
  request.patch({url: `/assets/${assetId}`, body: payload})
export const useUpdateAsset = () =>
  useInvalidatingMutation(updateAsset, ({assetId}) => ASSET_QUERY_KEY(assetId))

export const createBranchAssignment = ({assetId, payload}: AssetChange) =>
  request.post({url: `/assets/${assetId}/branch-assignments`, body: payload})
export const useCreateBranchAssignment = () => useInvalidatingMutation(createBranchAssignment)

type Groups = {assetId: Id; body: {organization_ids: number[]}; opts?: RequestSettings}

export const replaceAssetOrganizations = ({assetId, body, opts}: Groups) =>
  request.put({url: `/assets/${assetId}/organizations`, body, opts})
export const useReplaceAssetOrganizations = () => useInvalidatingMutation(replaceAssetOrganizations)
