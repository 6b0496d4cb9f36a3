import type {FeedEvent} from '@/activity-feed/feedEvents'

import type {DetailsCardProps} from '../details/layout.types'

export function UpdatesCard(_: DetailsCardProps & {feedEvents: FeedEvent[]}) {
  return null
}
