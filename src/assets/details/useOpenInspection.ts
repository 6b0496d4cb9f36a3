import {useQueryClient} from '@tanstack/react-query'

import {findOpenInspection} from '@/assets/details/findOpenInspection'
import type {Navigation} from '@/components/canOpen'
import {canOpenWorkOrders, openWorkOrder} from '@/components/openWorkOrder'
import {reloadLists} from '@/components/work-order-list/useWorkOrderRows'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

/** Returns a function that opens an asset's open inspection, or a new one if there is none. */
export function useOpenInspection(navigation: Navigation) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()

  const show = (id: number) => {
    reloadLists(cache)
    // Users who have gone to another screen in the meantime stay there and get a message.
    if (canOpenWorkOrders(navigation) && navigation.isFocused()) openWorkOrder(navigation, id)
    else dispatch(displayToast(`INSP-${id} is open`, 'success'))
  }
  return (assetId: number, branchId?: number | null) => dispatch(findOpenInspection(assetId, branchId, show))
}
