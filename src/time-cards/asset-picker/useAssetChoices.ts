import {keepPreviousData, useQuery} from '@tanstack/react-query'
import {useState} from 'react'

import {fetchBatchedAssetsByAssetIds, fetchNearbyAssets} from '@/api/queries/assets'
import {getJson} from '@/api/queries/request'
import {useUser} from '@/api/queries/useQueryFor'
import type {AssetRecord} from '@/api-types/assets'
import {useLocation} from '@/components/location/LocationContext'

import {getTopOfHourIsoStringFromDate, TWO_WEEKS_IN_MILLISECONDS} from '../dates'
import {extractLatestAssetIdsFromEntries} from '../entries'
import {useUserEntries} from '../queries/userEntries'
import type {FilteredAssets} from './assetFilters'

const FIELDS = '{ asset_id asset_type_id, branch_id, photo, name, custom_name, year, model, make, deleted }'
const MILES_AROUND = 5

/** Loads these assets, except deleted ones. */
async function fetchAssets(userId: number, assetIds: number[]) {
  if (assetIds.length === 0) return []
  const assets = await fetchBatchedAssetsByAssetIds(userId, assetIds, FIELDS)
  return assets.filter(({deleted}) => !deleted)
}

export function useAssets(assetIds: number[]) {
  const {user_id} = useUser()
  return useQuery({
    queryKey: ['assets', ...assetIds],
    queryFn: () => fetchAssets(user_id!, assetIds),
    enabled: Boolean(user_id) && assetIds.length > 0,
  })
}

/** Loads the assets on which the user has booked time lately. They stay the same while the picker is open. */
export function useRecentAssets() {
  const [startDate] = useState(() => getTopOfHourIsoStringFromDate(Date.now() - TWO_WEEKS_IN_MILLISECONDS))
  const entries = useUserEntries({startDate})
  // The ids of the first answer. The entries are loaded again after each clock event, and no row may move by that.
  const [assetIds, setAssetIds] = useState<number[]>()
  if (entries.data && !assetIds) setAssetIds(extractLatestAssetIdsFromEntries(entries.data))
  const assets = useAssets(assetIds ?? [])
  return {
    assets: assets.data,
    isLoading: entries.isLoading || assets.isLoading,
    hasFailed: entries.isError || assets.isError,
    reload: () => void (entries.isError ? entries : assets).refetch(),
  }
}

/** Loads the assets near the phone. Small movements of the phone don't load them again. */
export function useAssetsAround() {
  const {user_id, company_id} = useUser()
  const {location, errorMessage} = useLocation()
  const coordinates = errorMessage ? undefined : location?.coords
  const {data, isLoading, isError, refetch} = useQuery({
    queryKey: ['assets-around', coordinates?.latitude.toFixed(2), coordinates?.longitude.toFixed(2)],
    async queryFn() {
      const around = await fetchNearbyAssets(company_id!, {coordinates, radius: MILES_AROUND})
      return fetchAssets(
        user_id!,
        (around as AssetRecord[]).map(({asset_id}) => asset_id),
      )
    },
    placeholderData: keepPreviousData,
    enabled: Boolean(company_id && coordinates),
  })
  return {assets: data, isLoading, hasFailed: isError, reload: () => void refetch()}
}

/** Loads the filters for the user's assets. The answer is large, so enable this only when the user needs it. */
export function useFilteredAssets(enabled: boolean) {
  const {user_id} = useUser()
  return useQuery({
    queryKey: ['filtered assets'],
    queryFn: () => getJson<FilteredAssets>({url: `/users/${user_id}/filtered/assets`}),
    enabled: Boolean(user_id) && enabled,
  })
}
