import type {QueryClient} from '@tanstack/react-query'

import {fetchWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {COMPANY_PREFERENCES, fetchCompanyPreferences} from '@/assets/queries/company'
import type {AppThunk} from '@/store/thunks'

import {COMPLETION_OBSTACLES, getCompletionObstacle} from '../completionGate'
import {isFinished} from '../workOrderRules'

export type LoadedInspection = {
  inspection: WorkOrder
  isFinished?: boolean
  /** What has to be done before it can be completed, in words for the user. */
  obstacle?: string
}

/** The inspection as the server holds it now. Whatever is decided on it is decided on this. */
export const loadInspection =
  (id: number, cache: QueryClient): AppThunk<Promise<LoadedInspection>> =>
  async (dispatch, getState) => {
    const {company_id} = getState().auth.user
    const [inspection, preferences] = await Promise.all([
      dispatch(fetchWorkOrder(id, true)),
      cache
        .ensureQueryData({
          queryKey: [COMPANY_PREFERENCES],
          queryFn: () => fetchCompanyPreferences(company_id!),
        })
        .catch(() => undefined), // a company that can't be asked has none
    ])
    const missing = getCompletionObstacle(inspection, preferences?.require_photo_for_failed_tasks)
    return {
      inspection,
      isFinished: isFinished(inspection),
      obstacle: missing && COMPLETION_OBSTACLES[missing],
    }
  }
