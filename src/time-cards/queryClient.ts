import {type InvalidateOptions, QueryClient} from '@tanstack/react-query'

import {isStale} from '@/api/cache/isStale'
import {queryCaches} from '@/api/cache/queryCaches'
import {queryClient} from '@/api/cache/queryClient'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The cache for the signed-in user's time tracking. Sign-out empties it, too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)

export const reloadAll = (options?: InvalidateOptions) => timeCardsQueryClient.invalidateQueries({}, options)

/** For a reload that may come right after another one: requests that are still running are not sent again. */
export const JOIN: InvalidateOptions = {cancelRefetch: false}

export const reloadStale = () =>
  timeCardsQueryClient.invalidateQueries({predicate: ({state}) => isStale(state.dataUpdatedAt)}, JOIN)

/** Loads everything again that the screen could not load, so that one press is enough. */
export const retryFailed = () =>
  timeCardsQueryClient.refetchQueries({type: 'active', predicate: ({state}) => state.status === 'error'})
