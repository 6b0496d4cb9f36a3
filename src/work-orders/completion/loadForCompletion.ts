import type {QueryClient} from '@tanstack/react-query'

import {COMPANY_PREFERENCES, fetchCompanyPreferences} from '@/api/queries/company'
import {getUnsaved} from '@/api/rules/taskEntryRules'
import {isFinished} from '@/api/rules/workOrderRules'
import {fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {settleAnswers} from '@/api/thunks/taskEntries'
import {fetchTimeTrackingStatus} from '@/api/thunks/timeTracking'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'

import {type CompletionObstacle, getCompletionObstacle} from '../completionGate'

export type LoadedWorkOrder = {
  workOrder: WorkOrder
  isFinished?: boolean
  /** What has to be done before it can be completed. */
  obstacle?: CompletionObstacle
}

/** The work order or inspection as the server holds it now. Whatever is decided on it is decided on this. */
export const loadForCompletion =
  (id: number, cache: QueryClient): AppThunk<Promise<LoadedWorkOrder>> =>
  async (dispatch, getState) => {
    await dispatch(settleAnswers(id))
    const {company_id} = getState().auth.user
    const [workOrder, preferences] = await Promise.all([
      dispatch(loadWorkOrder(id)),
      cache
        .ensureQueryData({
          queryKey: [COMPANY_PREFERENCES],
          queryFn: () => fetchCompanyPreferences(company_id!),
        })
        .catch(() => undefined), // a company that can't be asked has none
    ])
    const {delayed, refusedPresses, refusedTexts} = getUnsaved(getState().taskEntries.byKey, workOrder)
    return {
      workOrder,
      isFinished: isFinished(workOrder),
      obstacle:
        delayed.length > 0 || [...refusedPresses, ...refusedTexts].some(({item}) => item)
          ? 'text'
          : getCompletionObstacle(workOrder, preferences?.require_photo_for_failed_tasks),
    }
  }

/** What a completion needs beside the record: what the asset's meters show, and what the user's time runs on. */
export const loadSurroundings =
  ({asset_id}: Pick<WorkOrder, 'asset_id'>, cache: QueryClient): AppThunk<Promise<unknown>> =>
  dispatch =>
    Promise.all([
      dispatch(fetchTimeTrackingStatus()),
      // Without the asset's state its readings are merely not filled in.
      asset_id &&
        cache
          .fetchQuery({
            queryKey: ['meters', asset_id],
            queryFn: () => dispatch(fetchBatchedAssetStatuses({assetIds: [asset_id]})).then(() => true),
          })
          .catch(error => logError('fetchBatchedAssetStatuses', {error})),
    ])
