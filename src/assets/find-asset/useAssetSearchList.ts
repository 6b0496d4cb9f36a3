import {
  type AssetSearchField,
  type AssetSearchResult,
  USER_ASSET_SEARCH_BY as BY,
  useAssetSearch,
} from '@/api/queries/assets'
import type {AssetRecord} from '@/api-types/assets'

/** Returns the number of the next page, or undefined if this is the last one. */
export function getNextPage({metadata}: AssetSearchResult) {
  if (!metadata) return undefined
  const {page, size, total_count} = metadata
  return total_count > page * size ? page + 1 : undefined
}

/**
 * Merges the results of several searches: first their first pages, then their second pages, and so on. An asset that
 * several searches have found is listed once, at its first place.
 */
export function mergeAssets(searches: AssetSearchResult[][]) {
  const found = new Map<number, AssetRecord>()
  const pageCount = Math.max(...searches.map(pages => pages.length))
  for (let index = 0; index < pageCount; index++)
    for (const asset of searches.flatMap(pages => pages[index]?.data ?? [])) found.set(asset.asset_id, asset)
  return [...found.values()]
}

const useSearchBy = (field: AssetSearchField, query: string) =>
  useAssetSearch({query, field}, {enabled: query !== '', getNextPageParam: getNextPage})

/** Searches the user's assets by name, make, model, serial number, VIN and id, with one search for each. */
export function useAssetSearchList(query: string) {
  // The assets are listed in the order of these searches.
  const searches = [
    useSearchBy(BY.CUSTOM_NAME, query),
    useSearchBy(BY.MAKE, query),
    useSearchBy(BY.CUSTOM_MODEL, query),
    useSearchBy(BY.MODEL, query),
    useSearchBy(BY.SERIAL_NUMBER, query),
    useSearchBy(BY.VIN, query),
    useSearchBy(BY.ASSET_ID, query),
  ]
  const assetList = mergeAssets(searches.map(({data}) => data?.pages ?? []))

  const fetchNextPages = () =>
    searches.forEach(({hasNextPage, isFetching, fetchNextPage}) => {
      if (hasNextPage && !isFetching) void fetchNextPage()
    })

  return {
    assetList,
    // If nothing was found before, any new request counts as loading: an asset may have been added since.
    isLoading: searches.some(({isLoading, isFetching}) => (assetList.length > 0 ? isLoading : isFetching)),
    isFetchingNextPage: searches.some(({isFetchingNextPage}) => isFetchingNextPage),
    onScrollEnd: fetchNextPages,
    /** Whether the user must be told. One failed search doesn't matter if other searches have found assets. */
    hasFailed: searches.some(
      ({isError, isFetchNextPageError}) => isFetchNextPageError || (isError && assetList.length === 0),
    ),
    tryAgain: () => {
      for (const {isError, data, refetch} of searches) if (isError && !data) void refetch()
      fetchNextPages()
    },
  }
}
