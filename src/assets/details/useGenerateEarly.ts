import {NavigationContext} from '@react-navigation/native'
import {useQueryClient} from '@tanstack/react-query'
import {use} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {upcomingServicesOf} from '@/api/queries/services'
import {refusalOf} from '@/api/request/ApiError'
import {expectRecord} from '@/api/request/send'
import {sendOrFind} from '@/api/request/sendOnce'
import {WorkOrderEndpoints} from '@/api/resources/workOrders'
import {ORIGINATOR_TYPE_ID} from '@/api-types/ids'
import type {UpcomingService, UpcomingServiceInterval} from '@/api-types/maintenance'
import type {WorkOrder} from '@/api-types/workOrders'
import {useOneAtATime} from '@/components/useOneAtATime'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

type Due = {assetId: number; service?: UpcomingService; interval?: UpcomingServiceInterval}
type Raised = Pick<WorkOrder, 'id' | 'limited_visibility'>

/** Creates the work order of a service before it is due, only once, and opens it if the user may see it. */
export function useGenerateEarly({assetId, service, interval}: Due, open: (workOrderId: number) => void) {
  const cache = useQueryClient()
  const dispatch = useAppDispatch()
  const navigation = use(NavigationContext)
  const intervalId = service?.maintenance_group_interval_id
  const services = upcomingServicesOf(assetId)

  async function findRaised(): Promise<Raised | undefined> {
    const latest = await cache.fetchQuery({...services, retry: false})
    const same = latest
      .find(({maintenance_group_interval_id: id}) => id === intervalId)
      ?.intervals.find(
        ({time_interval_id, usage_interval_id}) =>
          time_interval_id === interval?.time_interval_id && usage_interval_id === interval.usage_interval_id,
      )
    return same?.work_order_id
      ? {id: same.work_order_id, limited_visibility: same.can_view_work_order === false}
      : undefined
  }

  const create = () =>
    expectRecord<WorkOrder>(
      WorkOrderEndpoints.create({
        asset_id: assetId,
        originator_id: intervalId,
        originator_type_id: ORIGINATOR_TYPE_ID.maintenanceGroupInterval,
      }),
    )

  const {isRunning: isPending, run} = useOneAtATime()
  const generate = async () => {
    try {
      // First looks for the work order: a colleague may have created it, or an earlier press whose answer was lost.
      const {id, limited_visibility} =
        (await findRaised()) ?? (await sendOrFind({send: create, find: findRaised}))
      // Users who have gone to another screen in the meantime stay there and get a message.
      if (!limited_visibility && navigation?.isFocused()) open(id)
      else dispatch(displayToast(`Successfully Created WO-${id}`, 'success'))
    } catch (error) {
      logError('generateEarly', {error, context: {assetId, intervalId}})
      const problem = 'The work order could not be created. Please try again.'
      dispatch(displayToast(refusalOf(error) ?? problem, 'error'))
    }
    AnalyticsEventCatalog.events.assetDetails.touchGenerateEarly({
      asset_id: assetId,
      interval_id: intervalId,
    })
    void cache.invalidateQueries({queryKey: services.queryKey})
  }
  return {generate: () => void run(generate), isPending}
}
