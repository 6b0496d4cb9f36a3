import {useQuery} from '@tanstack/react-query'

import {loadWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/**
 * Returns a work order from the store, for a screen that opens from its details. It loads the work order if it is
 * missing, because a notification may open such a screen directly.
 */
export function useStoredWorkOrder(id: number) {
  const dispatch = useAppDispatch()
  const workOrder = useAppSelector(({workOrders}) => workOrders.byId[id])
  const {error, refetch} = useQuery({
    queryKey: ['held-work-order', id],
    queryFn: () => dispatch(loadWorkOrder(id)),
    enabled: !workOrder,
    gcTime: 0,
  })
  return {workOrder, failure: error, reload: refetch}
}
