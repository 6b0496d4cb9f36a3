import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {mapAssetResponse} from '@/assets/fleet/mapAsset'
import {useMapPagedAssetQuery} from '@/assets/fleet/searches'
import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {limitConcurrency} from '@/platform/limitConcurrency'

/** How many assets one request loads. */
export const PAGE_SIZE = 10

export const LOADING = Symbol('loading')
export const FAILED = Symbol('failed')

/** A part of the list, with the ids of its assets. */
type Page = {from: number; size: number; assetIds: string[] | typeof LOADING | typeof FAILED}

/** One row of the list: an asset, a placeholder, or a failed page. */
export type Entry =
  {key: string; assetId: string} | {key: string; isLoading: true} | {key: string; tryAgain: () => void}

/** The assets of the screen's search. The first page is given, and further pages load as the user scrolls. */
export function useAssetPages(firstIds: string[], totalAssets: number) {
  const {variables} = useAssetFilters()
  const {fetchMore} = useMapPagedAssetQuery()
  const [pages, setPages] = useState<Page[]>([])
  // At most three requests at a time. A long list may have dozens of pages, and the map needs answers, too.
  const [inTurn] = useState(() => limitConcurrency(3))
  const fetchPage = (from: number, size: number) => fetchMore({variables: {...variables, page: {from, size}}})
  const sizeAt = (from: number) => Math.min(PAGE_SIZE, totalAssets - from)

  async function load(from: number, size: number, replaced?: Page) {
    const page: Page = {from, size, assetIds: LOADING}
    // If a refresh has removed this page from the list in the meantime, nothing is replaced.
    const put = (next: Page, old?: Page) =>
      setPages(held => (old ? held.map(one => (one === old ? next : one)) : [...held, next]))
    put(page, replaced)
    try {
      const {data} = await fetchPage(from, size)
      put({...page, assetIds: mapAssetResponse(data).map(({id}) => id)}, page)
      const {pageNumber = 1, totalPages = 1} = data?.assets?.hits?.page ?? {}
      AnalyticsEventCatalog.events.map.assetListLoadNextPage({
        current_page: pageNumber,
        total_pages: totalPages,
      })
    } catch {
      put({...page, assetIds: FAILED}, page) // The client has logged it.
    }
  }

  /**
   * Loads all further pages again. Call it after the first page was loaded again, because new or missing assets shift
   * all pages. The old rows stay visible until the new ones arrive.
   */
  function renew() {
    const left = pages.filter(({from}) => sizeAt(from) > 0)
    setPages(left)
    left.forEach(async ({from}) => {
      const size = sizeAt(from)
      try {
        const {data} = await inTurn(() => fetchPage(from, size))
        const assetIds = mapAssetResponse(data).map(({id}) => id)
        setPages(held => held.map(page => (page.from === from ? {from, size, assetIds} : page)))
      } catch {
        // The client has logged it. The old page stays in the list.
      }
    })
  }

  function loadMore() {
    const from = pages.reduce((sum, {size}) => sum + size, firstIds.length)
    const size = sizeAt(from)
    if (size > 0) void load(from, size)
  }

  /** The assets that are listed already. If an asset moves to a later page, it stays at its first place. */
  const listed = new Set<string>()
  const entryOf = (assetId: string): Entry[] => {
    if (listed.has(assetId)) return []
    listed.add(assetId)
    return [{key: assetId, assetId}]
  }
  const entries = [
    ...firstIds.flatMap(entryOf),
    ...pages.flatMap((page): Entry[] => {
      const {from, size, assetIds} = page
      if (assetIds === LOADING)
        return Array.from({length: size}, (_, index) => ({key: `loading-${from + index}`, isLoading: true}))
      if (assetIds === FAILED) return [{key: `failed-${from}`, tryAgain: () => void load(from, size, page)}]
      return assetIds.flatMap(entryOf)
    }),
  ]
  return {entries, loadMore, renew, forget: () => setPages([])}
}
