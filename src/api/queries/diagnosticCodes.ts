import {useInfiniteQuery} from '@tanstack/react-query'

import {AMBREL_APPLICATION_ID} from '@/api/request/Kernel'
import type {DiagnosticCodeRecord} from '@/api-types/assets'

import {getJson} from './request'

const PAGE_SIZE = 10

type Page = DiagnosticCodeRecord[]

/**
 * Loads the trouble codes of an asset, the newest first: those that it reports now, or with `isCleared` the earlier
 * ones. A page that failed can be loaded again, and so can an empty one, because new codes may have come.
 */
export function useDiagnosticCodes(assetId: number, isCleared: boolean) {
  const {data, ...query} = useInfiniteQuery({
    queryKey: ['diagnostic-codes', assetId, isCleared],
    queryFn({pageParam: page}) {
      const queryParams = {
        page,
        size: PAGE_SIZE,
        order_by_field: 'report_timestamp',
        order_by_desc: true,
        is_cleared: isCleared,
      }
      const headers = {'application-id': String(AMBREL_APPLICATION_ID)}
      return getJson<Page>({url: `/assets/${assetId}/codes`, queryParams, opts: {headers}})
    },
    initialPageParam: 1,
    getNextPageParam(_, pages: Page[]) {
      const full = pages.flat().length / PAGE_SIZE
      return Number.isInteger(full) ? full + 1 : undefined
    },
    retry: false, // the screen says that it failed, and the user may try again
    gcTime: 0, // codes of an earlier visit would look like current ones if loading fails
  })
  // If a new code comes between two pages, the last code of one page is also the first code of the next.
  const byId = new Map(data?.pages.flat().map(code => [code.tracking_diagnostic_codes_id, code]))
  return {...query, codes: [...byId.values()]}
}
