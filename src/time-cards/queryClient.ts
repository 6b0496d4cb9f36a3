import {QueryClient} from '@tanstack/react-query'

import {queryCaches} from '@/api/queryCaches'
import {queryClient} from '@/api/queryClient'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The signed-in user's time tracking. Sign-out empties this cache too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)

/** Asks again for all that the screen could not load: one press is enough. */
export const retryFailed = () =>
  timeCardsQueryClient.refetchQueries({type: 'active', predicate: ({state}) => state.status === 'error'})
