import {QueryClientProvider} from '@tanstack/react-query'

import {timeCardsQueryClient} from './queryClient'
import {TimeCardsStack} from './TimeCardsStack'

/** The user's own time card. */
export const TimeCardsStackWrapper = () => (
  <QueryClientProvider client={timeCardsQueryClient}>
    <TimeCardsStack />
  </QueryClientProvider>
)
