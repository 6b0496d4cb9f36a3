import {useEffect} from 'react'

import {isReported} from '@/api/thunks/follow'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** The work order from which another one came, loaded anew whenever that one is opened. */
export function useParentWorkOrder(id?: number | null) {
  const dispatch = useAppDispatch()
  useEffect(() => {
    if (id) dispatch(fetchWorkOrder(id, true)).catch(isReported)
  }, [dispatch, id])
  return useAppSelector(({workOrders}) => (id ? workOrders.byId[id] : undefined))
}
