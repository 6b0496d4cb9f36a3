import {type FetchQueryOptions, type InvalidateOptions, type Query, QueryClient} from '@tanstack/react-query'

import {isOld} from '@/api/cache/isOld'
import {queryCaches} from '@/api/cache/queryCaches'
import {queryClient} from '@/api/cache/queryClient'
import {soon} from '@/api/request/soon'

import {USER_ACTIVE_ENTRY_QUERY_KEY} from './queries/queryKeys'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The cache for the signed-in user's time tracking. Sign-out empties it, too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)

/** All queries except the current work, which is reloaded together with the status. */
const isReadAlone = ({queryKey}: Query) => queryKey[0] !== USER_ACTIVE_ENTRY_QUERY_KEY

export const reloadAll = (options?: InvalidateOptions) =>
  timeCardsQueryClient.invalidateQueries({predicate: isReadAlone}, options)

/** For a reload that may come right after another one: requests that are still running are not sent again. */
export const JOIN: InvalidateOptions = {cancelRefetch: false}

export const reloadOld = () =>
  timeCardsQueryClient.invalidateQueries(
    {predicate: query => isReadAlone(query) && isOld(query.state.dataUpdatedAt)},
    JOIN,
  )

/** Loads everything again that the screen could not load, so that one press is enough. */
export const retryFailed = () =>
  timeCardsQueryClient.refetchQueries({type: 'active', predicate: ({state}) => state.status === 'error'})

const FRESH_FOR_MS = 10_000

/** Loads the server's current data for a clock event, because the shown data may be out of date. */
export const readNow = <Data>(query: FetchQueryOptions<Data>) =>
  soon(timeCardsQueryClient.fetchQuery({...query, staleTime: FRESH_FOR_MS}))
