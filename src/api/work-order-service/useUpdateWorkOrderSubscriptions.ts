import {useMutation, useQueryClient} from '@tanstack/react-query'

import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

import {SUBSCRIPTIONS_KEY, SUBSCRIPTIONS_PATH} from './useWorkOrderSubscriptions'
import {useServiceRequest} from './WorkOrderQueryProvider'

/** Stores which notifications about work orders the signed-in user gets. */
export function useUpdateWorkOrderSubscriptions(
  _parameters: object,
  {onError, onSuccess}: {onError?(error: Error): void; onSuccess?(): void},
) {
  const request = useServiceRequest()
  const cache = useQueryClient()
  const {mutate, isPending} = useMutation({
    mutationFn: (subscriptions: Partial<WorkOrderSubscriptions>) =>
      request('PUT', SUBSCRIPTIONS_PATH, subscriptions),
    onError: error => onError?.(error),
    onSuccess: (_answer, subscriptions) => {
      cache.setQueryData(SUBSCRIPTIONS_KEY, subscriptions)
      onSuccess?.()
    },
  })
  return {mutate, isLoading: isPending}
}
