import {type FetchQueryOptions, QueryClient} from '@tanstack/react-query'

import {queryCaches} from '@/api/queryCaches'
import {queryClient} from '@/api/queryClient'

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

const WAITS_MS = 5_000

/** The result, or nothing if that takes long: no change of the user's time waits for what it can do without. */
export const soon = <Result>(result: Promise<Result>) =>
  Promise.race([result, new Promise<undefined>(resolve => setTimeout(resolve, WAITS_MS, undefined))])

const FRESH_FOR_MS = 10_000

/**
 * What the server says now, for a clock event that depends on it: it may have changed since it was shown. Nothing if it
 * isn't told soon.
 */
export const readNow = <Data>(query: FetchQueryOptions<Data>): Promise<Data | undefined> =>
  soon(timeCardsQueryClient.fetchQuery({...query, staleTime: FRESH_FOR_MS})).catch(() => undefined)
