import type {DetailsCardProps} from '@/work-orders/details/layout.types'

export function TaskLists(_: DetailsCardProps) {
  return null
}
