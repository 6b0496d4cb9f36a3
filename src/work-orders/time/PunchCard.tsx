import type {WORK_ORDER_TYPE_ID} from '@/api-types/ids'

type Props = {
  workOrderId: number
  workOrderTypeId: WORK_ORDER_TYPE_ID
  /** A start or a stop has been saved with what the user entered for it. */
  onEntrySaved: (entry: {workOrderId?: number | null}) => void
}

export function PunchCard(_: Props) {
  return null
}
