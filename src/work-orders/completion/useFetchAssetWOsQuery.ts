import {request} from '@/api/queries/request'
import {useQueryFor} from '@/api/queries/useQueryFor'
import {WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'

export type OpenWorkOrder = Pick<WorkOrder, 'work_order_id' | 'description'>

export const ASSET_WORK_ORDERS = 'useFetchAssetWOsQuery'

/** The open work orders of an asset, without its inspections. */
export const useFetchAssetWOsQuery = (assetId?: number | null) =>
  useQueryFor(assetId, [ASSET_WORK_ORDERS, assetId], asset_id =>
    request.get<OpenWorkOrder[]>({
      url: '/work-orders',
      queryParams: {
        asset_id,
        work_order_type_id: WORK_ORDER_TYPE_ID.workOrder,
        work_order_status_id: WORK_ORDER_STATUS_ID.open,
      },
    }),
  )
