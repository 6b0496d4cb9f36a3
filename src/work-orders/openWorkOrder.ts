import {canOpen, type Navigation} from '@/assets/canOpen'

const DETAILS = 'WorkOrderDetailsStack'

export const canOpenWorkOrders = (navigation?: Navigation) => canOpen(navigation, DETAILS)

/** The way to the details of a work order or an inspection, from wherever that stack can be reached. */
export const openWorkOrder = (navigation: Navigation, workOrderId: number) =>
  navigation.navigate(DETAILS, {screen: 'WorkOrderDetailsRedesign', params: {workOrderId}})
