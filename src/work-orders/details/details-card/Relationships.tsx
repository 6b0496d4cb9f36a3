import {useIsFocused} from '@react-navigation/native'
import {useQueries} from '@tanstack/react-query'

import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {describeRequest, runRequest} from '@/api/thunks/runRequest'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'

import {DetailsRow} from './DetailsRow'

type BasicWorkOrder = Pick<WorkOrder, 'id' | 'work_order_type_id'>

/** Loads only the id and the type of a work order. That is enough to show its name. */
const fetchBasicWorkOrderInfo =
  (workOrderId: number): AppThunk<Promise<BasicWorkOrder>> =>
  dispatch => {
    const opts = {headers: {'X-Fields': '{ id, work_order_type_id }'}}
    return runRequest(dispatch, WorkOrderPublishers.fetch(workOrderId, opts), {
      log: describeRequest('WorkOrderJobs.fetch', 'WorkOrderJobs.fetch', {workOrderId, opts}),
      success: 'workOrder',
      onSuccess: ({workOrder}) => workOrder,
    })
  }

/**
 * Returns the parent and the children of a work order as soon as they are loaded. If one can't be loaded, it is
 * requested again when the user comes back to the screen.
 */
export function useRelatedWorkOrders({parent_work_order_id, child_work_order_ids}: WorkOrder) {
  const dispatch = useAppDispatch()
  const isFocused = useIsFocused()
  const ids = [...(parent_work_order_id ? [parent_work_order_id] : []), ...child_work_order_ids]
  const queries = useQueries({
    queries: ids.map(id => ({
      queryKey: ['basic-work-order', id],
      queryFn: () => dispatch(fetchBasicWorkOrderInfo(id)),
      enabled: isFocused,
      staleTime: Infinity,
      retry: false,
    })),
  })

  const held = queries
    .filter(({data}) => data)
    .sort((a, b) => a.dataUpdatedAt - b.dataUpdatedAt)
    .map(({data}) => data!)
  return {
    parent: held.find(({id}) => id === parent_work_order_id),
    children: held.filter(({id}) => id !== parent_work_order_id),
  }
}

type RelationshipProps = {
  relation: 'Parent' | 'Child'
  workOrder: BasicWorkOrder
  onPress: (id: number) => void
}

export function Relationship({relation, workOrder: {id, work_order_type_id}, onPress}: RelationshipProps) {
  const kind = work_order_type_id === WORK_ORDER_TYPE_ID.workOrder ? 'Work Order' : 'Inspection'
  return (
    <DetailsRow
      label={`${relation} ${kind}`}
      value={getWorkOrderTitle(id, work_order_type_id)}
      onPress={() => onPress(id)}
    />
  )
}
