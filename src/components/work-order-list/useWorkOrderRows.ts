import {type QueryClient, type QueryKey, useQuery} from '@tanstack/react-query'
import {useCallback} from 'react'

import {OPEN_WORK_ORDER_COUNT} from '@/api/queries/openWorkOrderCount'
import type {WorkOrder} from '@/api-types/workOrders'
import {newest} from '@/store/tables'

import type {WorkOrderRow} from './WorkOrdersList'

const keyOf = ({id, assignment_id}: WorkOrderRow) => assignment_id ?? id

/**
 * Returns the new list, but with the old objects of all rows that haven't changed: only the others are drawn again. By
 * itself, the query would compare rows at the same place. With a new work order at the top, all rows would differ.
 */
function keepRows(old: WorkOrderRow[] = [], rows: WorkOrderRow[]) {
  const held = new Map(old.map(row => [keyOf(row), row]))
  return newest(
    old,
    rows.map(row => newest(held.get(keyOf(row)) ?? row, row)),
  )
}

/**
 * Loads one list of work orders. The list is kept under its key, so that a late answer can't get into another list. A
 * list that was loaded before stays visible and is refreshed in the background: `load` then gets `true`. A list that
 * isn't shown keeps its rows, but isn't loaded.
 */
export function useWorkOrderRows(
  queryKey: QueryKey,
  load: (isRefreshing: boolean) => Promise<WorkOrderRow[]>,
  isShown = true,
) {
  const {data, isLoading, isFetching, isLoadingError, isRefetchError, refetch} = useQuery({
    queryKey,
    queryFn: ({client}) => load(client.getQueryData(queryKey) !== undefined),
    structuralSharing: (old, rows) => keepRows(old as WorkOrderRow[] | undefined, rows as WorkOrderRow[]),
    enabled: isShown,
    staleTime: 0, // also in the time cards, where other data stays fresh for minutes
    retry: false, // the list tells of the failure, and the user can try again
  })
  // A screen that opens asks for its list twice: when it is drawn, and when it gets the focus. One request is enough.
  const reload = useCallback(() => refetch({cancelRefetch: false}), [refetch])
  return {
    workOrders: data ?? NONE,
    isLoading: isLoading || (isFetching && data?.length === 0),
    hasFailed: isLoadingError,
    isOutdated: isRefetchError,
    reload,
  }
}

const NONE: WorkOrderRow[] = []

/** The first parts of the lists' query keys. */
export const LIST = {
  assigned: 'assigned-work-orders',
  ofBranches: 'work-orders-of-branches',
  inspectionsOfAsset: 'asset-inspections',
  ofAsset: 'asset-work-orders',
}

/**
 * Updates the row of a work order in all lists. The long list of whole branches isn't loaded again for one change. No
 * list counts as newer afterwards, because its other rows may be old.
 */
export function showInLists(cache: QueryClient, workOrder: WorkOrder) {
  const show = (row: WorkOrderRow) => (row.id === workOrder.id ? {...row, ...workOrder} : row)
  for (const list of Object.values(LIST))
    for (const query of cache.getQueryCache().findAll({queryKey: [list]}))
      query.setState({data: (query.state.data as WorkOrderRow[] | undefined)?.map(show)})
}

/**
 * Reloads the shown lists, and the number of open work orders of an asset. Call it after a work order or an inspection
 * was created or closed.
 */
export const reloadLists = (cache: QueryClient) =>
  [...Object.values(LIST), OPEN_WORK_ORDER_COUNT].forEach(
    key => void cache.invalidateQueries({queryKey: [key]}),
  )
