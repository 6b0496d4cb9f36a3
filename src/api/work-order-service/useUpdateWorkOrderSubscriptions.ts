import {hashKey, useMutation, useQueryClient} from '@tanstack/react-query'

import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

import {sendIdempotent} from '../request/sendOnce'
import {ignoreFailure} from '../thunks/runRequest'
import {SUBSCRIPTIONS_KEY, SUBSCRIPTIONS_PATH} from './useWorkOrderSubscriptions'
import {useServiceRequest} from './WorkOrderQueryProvider'

type Subscriptions = Partial<WorkOrderSubscriptions>

/** Saves which notifications about work orders the signed-in user gets. Types that are not named stay as they are. */
export function useUpdateWorkOrderSubscriptions(
  _parameters: object,
  {onError, onSuccess}: {onError?(error: Error): void; onSuccess?(saved: Subscriptions): void},
) {
  const request = useServiceRequest()
  const cache = useQueryClient()
  const {mutateAsync, isPending} = useMutation({
    mutationFn(subscriptions: Subscriptions) {
      const load = () => request<Subscriptions | null>('GET', SUBSCRIPTIONS_PATH)
      return sendIdempotent<unknown>({
        async send() {
          // The server may delete types that are missing in the request. So this sends all, as they are now.
          const held = await load().catch(() => cache.getQueryData<Subscriptions>(SUBSCRIPTIONS_KEY))
          return request('PUT', SUBSCRIPTIONS_PATH, {...held, ...subscriptions})
        },
        async find() {
          const held = await load()
          return hashKey([{...held, ...subscriptions}]) === hashKey([held]) || undefined
        },
      })
    },
    onError: error => onError?.(error),
    onSuccess: (_answer, subscriptions) => {
      cache.setQueryData(SUBSCRIPTIONS_KEY, (held: object) => ({...held, ...subscriptions}))
      onSuccess?.(subscriptions)
    },
  })
  return {
    /** Resolves when the request has ended, even if it has failed. */
    mutate: (subscriptions: Subscriptions) => mutateAsync(subscriptions).catch(ignoreFailure),
    isLoading: isPending,
  }
}
