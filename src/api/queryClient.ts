import {QueryClient} from '@tanstack/react-query'

/** The server refused: asking again gives the same answer. */
const isRefusal = (error: unknown) => {
  const {status} = (error ?? {}) as {status?: unknown}
  return typeof status === 'number' && status >= 400 && status < 500
}

// "always": offline a request fails at once and says so. Else it would wait unseen and be sent hours later.
const networkMode = 'always'

/** The app-wide cache of server answers. Sign-out empties it. */
export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {networkMode, retry: (failures, error) => failures < 2 && !isRefusal(error)},
    mutations: {networkMode},
  },
})
