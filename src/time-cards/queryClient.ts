import {QueryClient} from '@tanstack/react-query'

import {queryCaches} from '@/api/queryCaches'
import {queryClient} from '@/api/queryClient'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The signed-in user's time tracking. Sign-out empties this cache too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
queryCaches.push(timeCardsQueryClient)
