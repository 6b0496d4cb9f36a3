import {useQuery} from '@tanstack/react-query'

import type {AssetRecord} from '@/api-types/assets'
import {getValue, setValue, STORAGE_KEYS} from '@/config/deviceStore'

import {useInvalidatingMutation} from './useInvalidatingMutation'

/** An asset that the user has found, with the fields that a list shows. */
export type RecentSearch = Pick<AssetRecord, 'asset_id'> &
  Partial<Pick<AssetRecord, 'custom_name' | 'vin' | 'serial_number'>> & {make_model?: string}

const KEPT_SEARCHES = 5

export const RECENT_SEARCHES_QUERY_KEY = ['recent-searches']

/** Returns the assets that the user has found last, the newest first. */
export const getRecentSearches = async () =>
  (await getValue<RecentSearch[]>(STORAGE_KEYS.RECENT_SEARCHES)) ?? []

type Addition = {newAsset: RecentSearch; recentAssets: RecentSearch[]}

export function addItemToRecentSearches({newAsset, recentAssets}: Addition) {
  const others = recentAssets.filter(({asset_id}) => asset_id !== newAsset.asset_id)
  const kept = [newAsset, ...others].slice(0, KEPT_SEARCHES)
  return setValue(STORAGE_KEYS.RECENT_SEARCHES, kept)
}

export const useRecentSearches = () =>
  useQuery({queryKey: RECENT_SEARCHES_QUERY_KEY, queryFn: getRecentSearches})

/** Adds an asset to the list on the device. `useRecentSearches` doesn't notice it: call its `refetch`. */
export const useAddAssetToRecentSearches = () => useInvalidatingMutation(addItemToRecentSearches)
