import {useQuery} from '@tanstack/react-query'

import {fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'

import {type LoadedInspection, loadInspection} from './loadInspection'

/** What the details of an inspection have loaded, too, before its completion can be opened from there. */
const loadSurroundings =
  (assetId: number | null): AppThunk<Promise<unknown>> =>
  dispatch =>
    Promise.all([
      dispatch(fetchTimeTrackingStatus()),
      // Without the asset's state its readings are merely not filled in.
      assetId &&
        dispatch(fetchBatchedAssetStatuses({assetIds: [assetId]})).catch(error =>
          logError('fetchBatchedAssetStatuses', {error}),
        ),
    ])

/**
 * The inspection as it is when its completion opens. What the store holds may be old, so it counts only where the
 * details have just handed it over. Later changes don't touch it: they must not take away what the user is typing.
 */
export function useInspection(id: number, isHandedOver: boolean) {
  const dispatch = useAppDispatch()
  const held = useAppSelector(({workOrders}) => workOrders.byId[id])
  const {data, isFetching, refetch} = useQuery({
    queryKey: ['inspection-to-complete', id],
    async queryFn({client}): Promise<LoadedInspection> {
      const loaded = await dispatch(loadInspection(id, client))
      await dispatch(loadSurroundings(loaded.inspection.asset_id))
      return loaded
    },
    initialData: isHandedOver && held ? {inspection: held} : undefined,
    staleTime: Infinity,
    gcTime: 0,
    retry: false, // the screen offers to try again
  })
  return {...data, isLoading: isFetching, reload: refetch}
}
