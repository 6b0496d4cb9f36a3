import {type FetchQueryOptions, QueryClient} from '@tanstack/react-query'

import {queryCaches} from '@/api/queryCaches'
import {queryClient} from '@/api/queryClient'
import {soon} from '@/api/soon'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The signed-in user's time tracking. Sign-out empties this cache too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)

export const reloadAll = () => timeCardsQueryClient.invalidateQueries()

/** Asks again for all that the screen could not load: one press is enough. */
export const retryFailed = () =>
  timeCardsQueryClient.refetchQueries({type: 'active', predicate: ({state}) => state.status === 'error'})

const FRESH_FOR_MS = 10_000

/**
 * What the server says now, for a clock event that depends on it: it may have changed since it was shown. Nothing if it
 * isn't told soon.
 */
export const readNow = <Data>(query: FetchQueryOptions<Data>): Promise<Data | undefined> =>
  soon(timeCardsQueryClient.fetchQuery({...query, staleTime: FRESH_FOR_MS})).catch(() => undefined)
