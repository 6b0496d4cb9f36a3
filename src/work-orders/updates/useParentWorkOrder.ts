import {useEffect} from 'react'

import {ignoreFailure} from '@/api/thunks/runRequest'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** Returns the parent of a work order. It is loaded again each time the work order is opened. */
export function useParentWorkOrder(id?: number | null) {
  const dispatch = useAppDispatch()
  useEffect(() => {
    if (id) dispatch(fetchWorkOrder(id, true)).catch(ignoreFailure)
  }, [dispatch, id])
  return useAppSelector(({workOrders}) => (id ? workOrders.byId[id] : undefined))
}
