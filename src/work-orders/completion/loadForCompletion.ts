import type {QueryClient} from '@tanstack/react-query'

import {COMPANY_PREFERENCES, fetchCompanyPreferences} from '@/api/queries/company'
import {withTimeout} from '@/api/request/withTimeout'
import {getUnsaved} from '@/api/rules/taskEntryRules'
import {isFinished} from '@/api/rules/workOrderRules'
import {flushAnswers} from '@/api/thunks/answerQueue'
import {fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

import {type CompletionObstacle, getCompletionObstacle} from '../completionGate'

export type LoadedWorkOrder = {
  workOrder: WorkOrder
  isFinished?: boolean
  /** What the user must do before the record can be completed. */
  obstacle?: CompletionObstacle
}

/**
 * Loads a work order or an inspection from the server. Check a completion with this record, because the
 * record in the store may be old.
 */
export const loadForCompletion =
  (id: number, cache: QueryClient): AppThunk<Promise<LoadedWorkOrder>> =>
  async (dispatch, getState) => {
    await dispatch(flushAnswers(id))
    const {company_id} = getState().auth.user
    const [workOrder, preferences] = await Promise.all([
      dispatch(loadWorkOrder(id)),
      cache
        .ensureQueryData({
          queryKey: [COMPANY_PREFERENCES],
          queryFn: () => fetchCompanyPreferences(company_id!),
        })
        .catch(() => undefined), // if they can't be loaded, go on without them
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

/**
 * Loads the readings of the machine, for the fields of the completion. If this fails or takes longer than five seconds,
 * the form opens with the readings that the app already has, or with empty fields.
 */
export const loadMeters =
  ({asset_id}: Pick<WorkOrder, 'asset_id'>, cache: QueryClient): AppThunk<Promise<unknown>> =>
  async dispatch =>
    asset_id &&
    withTimeout(
      cache.fetchQuery({
        queryKey: ['meters', asset_id],
        queryFn: () => dispatch(fetchBatchedAssetStatuses({assetIds: [asset_id]})).then(() => true),
      }),
    )
