import type {Uncached} from './uncached.types'

// On phones, `fetch` has no `cache` option. Android follows this header. iPhones may ignore it, so
// plugins/withoutFetchCache.js removes the whole cache of `fetch` there.
export const uncached: Uncached = request => ({
  ...request,
  headers: {...request.headers, 'cache-control': 'no-store'},
})
