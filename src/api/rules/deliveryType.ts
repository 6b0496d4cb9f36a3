import type {RentalSummary} from '@/api-types/orders'

/** The types of deliveries, as users read them. */
export const DeliveryTypes = {
  intialDropoff: 'Initial Dropoff',
  finalReturn: 'Final Return',
  swapDropoff: 'Swap Dropoff',
  swapReturn: 'Swap Return',
  move: 'Move',
  transport: 'Transport',
} as const

type Deliveries = Partial<
  Pick<RentalSummary, 'drop_off_delivery_id' | 'return_delivery_id' | 'equipment_assignments'>
>
type End = 'drop_off_delivery_id' | 'return_delivery_id'

/** Whether a delivery belongs to a swap, which replaces a machine that has broken down. */
const isSwap = ({equipment_assignments}: Deliveries, end: End, deliveryId?: number | null) =>
  Boolean(deliveryId && equipment_assignments?.some(assignment => assignment[end] === deliveryId))

/** Returns the type of a delivery. `rental` is null if the delivery belongs to no rental. */
export function getDeliveryType(rental: Deliveries | null = {}, deliveryId?: number | null) {
  if (!rental) return DeliveryTypes.transport
  if (deliveryId === rental.drop_off_delivery_id) return DeliveryTypes.intialDropoff
  if (deliveryId === rental.return_delivery_id) return DeliveryTypes.finalReturn
  if (isSwap(rental, 'drop_off_delivery_id', deliveryId)) return DeliveryTypes.swapDropoff
  if (isSwap(rental, 'return_delivery_id', deliveryId)) return DeliveryTypes.swapReturn
  return DeliveryTypes.move
}
