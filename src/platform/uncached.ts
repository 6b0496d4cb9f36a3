import type {Uncached} from './uncached.types'

// `fetch` knows no `cache` option on phones. Android goes by this header. iPhones may not: there `fetch` has no cache
// at all, which is the work of plugins/withoutFetchCache.js.
export const uncached: Uncached = request => ({
  ...request,
  headers: {...request.headers, 'cache-control': 'no-store'},
})
