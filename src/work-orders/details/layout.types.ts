import type {RefObject} from 'react'
import type {View} from 'react-native'

import type {FeedEvent} from '@/activity-feed/feedEvents'
import type {WorkOrder} from '@/api-types/workOrders'

import type {DetailsNavigation} from './routes'

/** What every card of the details screen gets. Without a work order it draws its loading form. */
export type DetailsCardProps = {
  navigation: DetailsNavigation
  workOrderId: number
  workOrder?: WorkOrder
}

export type LayoutProps = DetailsCardProps & {
  /** What happened to the work order, for its log. */
  feedEvents: FeedEvent[]
  /** The cards to which the screen scrolls. */
  updatesRef: RefObject<View | null>
  tasksRef: RefObject<View | null>
}
