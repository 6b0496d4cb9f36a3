import {useInfiniteQuery} from '@tanstack/react-query'

import {AMBREL_APPLICATION_ID} from '@/api/request/Kernel'
import type {DiagnosticCodeRecord} from '@/api-types/assets'

import {getJson} from './request'

const PAGE_SIZE = 10

type Page = DiagnosticCodeRecord[]

/**
 * The trouble codes that an asset reports, or those that it no longer does, the newest first. A page that failed is
 * asked for again; an empty one may have filled since.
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
  })
  // A new code moves the others on, and one of them comes twice.
  const byId = new Map(data?.pages.flat().map(code => [code.tracking_diagnostic_codes_id, code]))
  return {...query, codes: [...byId.values()]}
}
