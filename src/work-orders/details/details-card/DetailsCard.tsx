import type {DetailsCardProps} from '@/work-orders/details/layout.types'

export function DetailsCard(_: DetailsCardProps) {
  return null
}
