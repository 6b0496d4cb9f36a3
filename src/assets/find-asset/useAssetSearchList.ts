import {
  type AssetSearchField,
  type AssetSearchResult,
  USER_ASSET_SEARCH_BY as BY,
  useAssetSearch,
} from '@/api/queries/assets'
import type {AssetRecord} from '@/api-types/assets'

/** The page after this one, if there is more. */
export function getNextPage({metadata}: AssetSearchResult) {
  if (!metadata) return undefined
  const {page, size, total_count} = metadata
  return total_count > page * size ? page + 1 : undefined
}

/**
 * All that the searches have found: the first pages before the second ones. An asset that several have found is listed
 * once, at its first place.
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

/** The user's assets with this text in their name, make, model, numbers or id: one search for each. */
export function useAssetSearchList(query: string) {
  // In the order in which their assets are listed.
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
    // An asset that was not found before may have been added since.
    isLoading: searches.some(({isLoading, isFetching}) => (assetList.length > 0 ? isLoading : isFetching)),
    isFetchingNextPage: searches.some(({isFetchingNextPage}) => isFetchingNextPage),
    onScrollEnd: fetchNextPages,
    /** A search that fails leaves the list to the others. Without any asset, nobody knows whether there is one. */
    hasFailed: searches.some(
      ({isError, isFetchNextPageError}) => isFetchNextPageError || (isError && assetList.length === 0),
    ),
    tryAgain: () => {
      for (const {isError, data, refetch} of searches) if (isError && !data) void refetch()
      fetchNextPages()
    },
  }
}
