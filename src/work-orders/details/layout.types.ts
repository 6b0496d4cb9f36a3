import type {RefObject} from 'react'
import type {View} from 'react-native'

import type {FeedEvent} from '@/activity-feed/feedEvents'
import type {WorkOrder} from '@/api-types/workOrders'

import type {DetailsNavigation} from './routes'

/** What every card of the details screen gets. Without a work order, the card shows that it is loading. */
export type DetailsCardProps = {
  navigation: DetailsNavigation
  workOrderId: number
  workOrder?: WorkOrder
}

export type LayoutProps = DetailsCardProps & {
  /** The changes of the work order, for its log. */
  feedEvents: FeedEvent[]
  /** The cards that the screen can scroll to. */
  updatesRef: RefObject<View | null>
  tasksRef: RefObject<View | null>
}
