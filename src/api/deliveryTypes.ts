import type {RentalSummary} from '@/api-types/orders'

/** What a delivery is to its rental. */
export const DeliveryTypes = {
  intialDropoff: 'Initial Dropoff',
  finalReturn: 'Final Return',
  swapDropoff: 'Swap Dropoff',
  swapReturn: 'Swap Return',
  move: 'Move',
  transport: 'Transport',
} as const

type Deliveries = Pick<
  Partial<RentalSummary>,
  'drop_off_delivery_id' | 'return_delivery_id' | 'equipment_assignments'
>

/** null is a delivery without a rental. */
export function getDeliveryType(rental: Deliveries | null = {}, deliveryId?: number | null) {
  if (!rental) return DeliveryTypes.transport
  if (deliveryId === rental.drop_off_delivery_id) return DeliveryTypes.intialDropoff
  if (deliveryId === rental.return_delivery_id) return DeliveryTypes.finalReturn

  // Another machine took the place of the first.
  const swaps = (deliveryId && rental.equipment_assignments) || []
  if (swaps.some(swap => swap.drop_off_delivery_id === deliveryId)) return DeliveryTypes.swapDropoff
  if (swaps.some(swap => swap.return_delivery_id === deliveryId)) return DeliveryTypes.swapReturn
  return DeliveryTypes.move
}
