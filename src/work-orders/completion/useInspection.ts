import {useQuery} from '@tanstack/react-query'

import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {type LoadedWorkOrder, loadForCompletion, loadMeters} from './loadForCompletion'

/**
 * Loads an inspection when its completion opens. The record in the store may be old, so it is used only if
 * the details screen has just loaded it. Later changes in the store have no effect here: they must not
 * remove what the user is typing.
 */
export function useInspection(id: number, isHandedOver: boolean) {
  const dispatch = useAppDispatch()
  const held = useAppSelector(({workOrders}) => workOrders.byId[id])
  const {data, isFetching, refetch} = useQuery({
    queryKey: ['inspection-to-complete', id],
    async queryFn({client}): Promise<LoadedWorkOrder> {
      const loaded = await dispatch(loadForCompletion(id, client))
      await dispatch(loadMeters(loaded.workOrder, client))
      return loaded
    },
    initialData: isHandedOver && held ? {workOrder: held} : undefined,
    staleTime: Infinity,
    gcTime: 0,
    retry: false, // the screen offers to try again
  })
  return {...data, isLoading: isFetching, reload: refetch}
}
