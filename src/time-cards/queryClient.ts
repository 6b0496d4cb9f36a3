import {type FetchQueryOptions, type InvalidateOptions, type Query, QueryClient} from '@tanstack/react-query'

import {isOld} from '@/api/cache/isOld'
import {queryCaches} from '@/api/cache/queryCaches'
import {queryClient} from '@/api/cache/queryClient'
import {soon} from '@/api/request/soon'

import {USER_ACTIVE_ENTRY_QUERY_KEY} from './queries/queryKeys'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The signed-in user's time tracking. Sign-out empties this cache too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)

/** The current work follows by itself: it is read with the clock. */
const isReadAlone = ({queryKey}: Query) => queryKey[0] !== USER_ACTIVE_ENTRY_QUERY_KEY

export const reloadAll = (options?: InvalidateOptions) =>
  timeCardsQueryClient.invalidateQueries({predicate: isReadAlone}, options)

/** For a reload that may follow upon another: what is already being asked for is not asked again. */
export const JOIN: InvalidateOptions = {cancelRefetch: false}

export const reloadOld = () =>
  timeCardsQueryClient.invalidateQueries(
    {predicate: query => isReadAlone(query) && isOld(query.state.dataUpdatedAt)},
    JOIN,
  )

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
