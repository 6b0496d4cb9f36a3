import {QueryClient} from '@tanstack/react-query'

import {isRefusal} from './isRefusal'
import {queryCaches} from './queryCaches'

// "always": offline a request fails at once and says so. Else it would wait unseen and be sent hours later.
const networkMode = 'always'

/** The app-wide cache of server answers. Sign-out empties it. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {networkMode, retry: (failures, error) => failures < 2 && !isRefusal(error)},
    mutations: {networkMode},
  },
})
queryCaches.push(queryClient)
