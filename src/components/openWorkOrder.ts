import {useCallback} from 'react'

import {canOpen, type Navigation} from './canOpen'

const STACK = 'WorkOrderDetailsStack'

/** What can't be opened must not look as if it could be pressed. */
export const canOpenWorkOrders = (navigation?: Navigation) => canOpen(navigation, STACK)

/**
 * The way to the details of a work order or an inspection, also from those of another one: they open above them, or are
 * gone back to.
 */
export const openWorkOrder = (navigation: Navigation, workOrderId: number) =>
  navigation.navigate(STACK, {screen: 'WorkOrderDetailsRedesign', params: {workOrderId}, pop: true})

/** What a press on a row does, if it can lead anywhere. */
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
