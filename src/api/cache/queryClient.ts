import {onlineManager, QueryClient} from '@tanstack/react-query'

import {IdleTimeoutError} from '@/platform/withIdleTimeout'

import {isRefusal} from '../request/ApiError'
import {isStale} from './isStale'
import {queryCaches} from './queryCaches'

// "always": without a connection, a request fails at once, and the user sees it. With the default it would wait
// unnoticed, and be sent hours later.
const networkMode = 'always'

/**
 * Whether a failed request is sent again by itself. Not without a connection, and not after a refusal. Not after a long
 * silence either: the user has waited long enough, and decides whether to try again.
 */
const isRetryable = (error: unknown) =>
  onlineManager.isOnline() && !isRefusal(error) && !(error instanceof IdleTimeoutError)

/** The app-wide cache of server answers. Sign-out empties it. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      networkMode,
      retry: (failures, error) => failures < 2 && isRetryable(error),
      refetchOnWindowFocus: ({state}) => isStale(state.dataUpdatedAt),
      // Queries that have failed run again when the connection is back.
      refetchOnReconnect: ({state}) => state.status === 'error' && 'always',
    },
    mutations: {networkMode},
  },
})
queryCaches.push(queryClient)
