import type {DetailsCardProps} from '@/work-orders/details/layout.types'

export function TimeTrackingCard(_: DetailsCardProps) {
  return null
}
