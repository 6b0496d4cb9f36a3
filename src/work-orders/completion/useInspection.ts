import {useQuery} from '@tanstack/react-query'

import {fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import {fetchWorkOrder} from '@/api/thunks/workOrders'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'

/** All that the details of an inspection have loaded before its completion can be opened from there. */
const loadInspection =
  (id: number): AppThunk<Promise<unknown>> =>
  async dispatch => {
    const {asset_id} = await dispatch(fetchWorkOrder(id, true))
    return Promise.all([
      dispatch(fetchTimeTrackingStatus()),
      // Without the asset's state its readings are merely not filled in.
      asset_id &&
        dispatch(fetchBatchedAssetStatuses({assetIds: [asset_id]})).catch(error =>
          logError('fetchBatchedAssetStatuses', {error}),
        ),
    ])
  }

/** The stored inspection. It is loaded first where the user comes straight here, as from a notification. */
export function useInspection(id: number) {
  const dispatch = useAppDispatch()
  const inspection = useAppSelector(({workOrders}) => workOrders.byId[id])
  const {isFetching, refetch} = useQuery({
    queryKey: ['inspection-to-complete', id],
    queryFn: () => dispatch(loadInspection(id)),
    enabled: !inspection,
    retry: false, // the screen offers to try again
  })
  return {inspection, isLoading: isFetching, reload: refetch}
}
