import type {Uncached} from './uncached.types'

// On phones, `fetch` has no `cache` option. This header is for caches on the way to the server. The phones' own caches
// are turned off by plugins/withHttpClient.js on Android, and by plugins/withoutFetchCache.js on iPhones.
export const uncached: Uncached = request => ({
  ...request,
  headers: {...request.headers, 'cache-control': 'no-store'},
})
