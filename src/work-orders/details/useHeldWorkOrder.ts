import {useQuery} from '@tanstack/react-query'

import {loadWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** The stored work order, for a screen that opens above its details. A notification may lead there first. */
export function useHeldWorkOrder(id: number) {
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
