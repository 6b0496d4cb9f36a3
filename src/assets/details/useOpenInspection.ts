import {useQueryClient} from '@tanstack/react-query'

import {findOpenInspection} from '@/assets/details/findOpenInspection'
import type {Navigation} from '@/components/canOpen'
import {canOpenWorkOrders, openWorkOrder} from '@/components/openWorkOrder'
import {reloadLists} from '@/components/work-order-list/useWorkOrderRows'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

/** Leads to an asset's open inspection, or to a new one where it has none. */
export function useOpenInspection(navigation: Navigation) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()

  const show = (id: number) => {
    reloadLists(cache)
    // Whoever has gone elsewhere meanwhile stays there.
    if (canOpenWorkOrders(navigation) && navigation.isFocused()) openWorkOrder(navigation, id)
    else dispatch(displayToast(`INSP-${id} is open`, 'success'))
  }
  return (assetId: number, branchId?: number | null) => dispatch(findOpenInspection(assetId, branchId, show))
}
