import {QueryClient} from '@tanstack/react-query'

import {queryClient} from '@/api/queryClient'

const {queries, mutations} = queryClient.getDefaultOptions()

/** The signed-in user's time tracking. Sign-out empties this cache too. */
export const timeCardsQueryClient = new QueryClient({
  defaultOptions: {queries: {...queries, staleTime: 300_000}, mutations},
})
