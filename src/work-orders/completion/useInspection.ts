import {useQuery} from '@tanstack/react-query'

import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {type LoadedWorkOrder, loadForCompletion, loadSurroundings} from './loadForCompletion'

/**
 * The inspection as it is when its completion opens. What the store holds may be old, so it counts only where the
 * details have just handed it over. Later changes don't touch it: they must not take away what the user is typing.
 */
export function useInspection(id: number, isHandedOver: boolean) {
  const dispatch = useAppDispatch()
  const held = useAppSelector(({workOrders}) => workOrders.byId[id])
  const {data, isFetching, refetch} = useQuery({
    queryKey: ['inspection-to-complete', id],
    async queryFn({client}): Promise<LoadedWorkOrder> {
      const loaded = await dispatch(loadForCompletion(id, client))
      await dispatch(loadSurroundings(loaded.workOrder, client))
      return loaded
    },
    initialData: isHandedOver && held ? {workOrder: held} : undefined,
    staleTime: Infinity,
    gcTime: 0,
    retry: false, // the screen offers to try again
  })
  return {...data, isLoading: isFetching, reload: refetch}
}
