import {useQuery} from '@tanstack/react-query'
import {useEffect, useEffectEvent} from 'react'

import type {WorkOrderSubscriptions} from '@/api-types/workOrders'

import {useServiceRequest} from './WorkOrderQueryProvider'

export const SUBSCRIPTIONS_PATH = '/work-order-subscriptions'
export const SUBSCRIPTIONS_KEY = ['work-order-subscriptions']

/** Loads which notifications about work orders the signed-in user gets. */
export function useWorkOrderSubscriptions({onError}: {onError?(error: Error): void} = {}) {
  const request = useServiceRequest()
  const {data, error, isLoading, refetch} = useQuery({
    queryKey: SUBSCRIPTIONS_KEY,
    queryFn: async () =>
      (await request<Partial<WorkOrderSubscriptions> | null>('GET', SUBSCRIPTIONS_PATH)) ?? {},
  })

  const report = useEffectEvent((failure: Error) => {
    // Not if the record is on the screen already: right after a save, users would think that the save has failed.
    if (!data) onError?.(failure)
  })
  useEffect(() => {
    if (error) report(error)
  }, [error])

  return {data, isLoading, refetch}
}
