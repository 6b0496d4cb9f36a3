import {type QueryClient, type QueryKey, useQuery} from '@tanstack/react-query'
import {useCallback} from 'react'

import {OPEN_WORK_ORDER_COUNT} from '@/api/queries/openWorkOrderCount'

import type {WorkOrderRow} from './WorkOrdersList'

/**
 * One list as the server last told it. Each list has a place of its own under its key, so an answer can't come into
 * another one, however late it is. Once seen, a list stays in view and is refreshed quietly; `load` is told which of
 * the two it is. A list that isn't shown keeps its rows and asks for nothing by itself.
 */
export function useWorkOrderRows(
  queryKey: QueryKey,
  load: (isRefreshing: boolean) => Promise<WorkOrderRow[]>,
  isShown = true,
) {
  const {data, isLoading, isFetching, isLoadingError, isRefetchError, refetch} = useQuery({
    queryKey,
    queryFn: ({client}) => load(client.getQueryData(queryKey) !== undefined),
    enabled: isShown,
    staleTime: 0, // also in the time cards, whose cache keeps all else for minutes
    retry: false, // the list says that it failed, and the user may try again
  })
  // A screen that opens loads its list and comes into focus: one request is enough for both.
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

/** What the keys of the lists begin with. */
export const LIST = {
  assigned: 'assigned-work-orders',
  ofBranches: 'work-orders-of-branches',
  inspectionsOfAsset: 'asset-inspections',
  ofAsset: 'asset-work-orders',
}

/**
 * Loads anew whichever lists are on the screen, for a work order or an inspection that may belong there, and how many
 * of them its machine has.
 */
export const reloadLists = (cache: QueryClient) =>
  [...Object.values(LIST), OPEN_WORK_ORDER_COUNT].forEach(
    key => void cache.invalidateQueries({queryKey: [key]}),
  )
