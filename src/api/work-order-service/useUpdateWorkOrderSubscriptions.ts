import {hashKey, useMutation, useQueryClient} from '@tanstack/react-query'

import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

import {bringAbout} from '../sendOnce'
import {SUBSCRIPTIONS_KEY, SUBSCRIPTIONS_PATH} from './useWorkOrderSubscriptions'
import {useServiceRequest} from './WorkOrderQueryProvider'

/** Stores which notifications about work orders the signed-in user gets. Types that aren't named stay as they are. */
export function useUpdateWorkOrderSubscriptions(
  _parameters: object,
  {onError, onSuccess}: {onError?(error: Error): void; onSuccess?(): void},
) {
  const request = useServiceRequest()
  const cache = useQueryClient()
  const {mutate, isPending} = useMutation({
    mutationFn: (subscriptions: Partial<WorkOrderSubscriptions>) =>
      bringAbout<unknown>({
        send: () => request('PUT', SUBSCRIPTIONS_PATH, subscriptions),
        async find() {
          const held = await request<Partial<WorkOrderSubscriptions> | null>('GET', SUBSCRIPTIONS_PATH)
          return hashKey([{...held, ...subscriptions}]) === hashKey([held]) || undefined
        },
      }),
    onError: error => onError?.(error),
    onSuccess: (_answer, subscriptions) => {
      cache.setQueryData(SUBSCRIPTIONS_KEY, (held: object) => ({...held, ...subscriptions}))
      onSuccess?.()
    },
  })
  return {mutate, isLoading: isPending}
}
