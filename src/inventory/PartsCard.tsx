import type {DetailsCardProps} from '@/work-orders/details/layout.types'

export function PartsCard(_: DetailsCardProps) {
  return null
}
