import {onlineManager, QueryClient} from '@tanstack/react-query'

import {SilenceError} from '@/platform/giveUpOnSilence'

import {isRefusal} from '../request/isRefusal'
import {isOld} from './isOld'
import {queryCaches} from './queryCaches'

// "always": offline a request fails at once and says so. Else it would wait unseen and be sent hours later.
const networkMode = 'always'

/** Whoever has waited for so long decides alone whether to wait again. Without a connection nobody waits for nothing. */
const isWorthAnotherTry = (error: unknown) =>
  onlineManager.isOnline() && !isRefusal(error) && !(error instanceof SilenceError)

/** The app-wide cache of server answers. Sign-out empties it. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      networkMode,
      retry: (failures, error) => failures < 2 && isWorthAnotherTry(error),
      refetchOnWindowFocus: ({state}) => isOld(state.dataUpdatedAt),
      // What could not be loaded comes by itself once the connection is back.
      refetchOnReconnect: ({state}) => state.status === 'error' && 'always',
    },
    mutations: {networkMode},
  },
})
queryCaches.push(queryClient)
