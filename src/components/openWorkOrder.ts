import {useCallback} from 'react'

import {canOpen, type Navigation} from './canOpen'

const STACK = 'WorkOrderDetailsStack'

/** Whether work orders can be opened from here. If not, rows must not look as if they could be pressed. */
export const canOpenWorkOrders = (navigation?: Navigation) => canOpen(navigation, STACK)

/**
 * Opens the details of a work order or an inspection above the current screen. If they are already open below, the app
 * goes back to them.
 */
export const openWorkOrder = (navigation: Navigation, workOrderId: number) =>
  navigation.navigate(STACK, {screen: 'WorkOrderDetailsRedesign', params: {workOrderId}, pop: true})

/** Returns the function that opens the work order of a pressed row, or undefined if none can be opened from here. */
export function useOpenRow(navigation: Navigation, sendTouch?: (event: {workorder_id: number}) => void) {
  const openRow = useCallback(
    ({id}: {id: number}) => {
      sendTouch?.({workorder_id: id})
      openWorkOrder(navigation, id)
    },
    [navigation, sendTouch],
  )
  return canOpenWorkOrders(navigation) ? openRow : undefined
}
