import type {DetailsCardProps} from '@/work-orders/details/layout.types'

export function AssetDataCard(_: DetailsCardProps) {
  return null
}
