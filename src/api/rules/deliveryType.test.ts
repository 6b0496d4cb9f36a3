import {getDeliveryType} from './deliveryType'

const rental = {
  drop_off_delivery_id: 10,
  return_delivery_id: 11,
  equipment_assignments: [{drop_off_delivery_id: 12, return_delivery_id: null}, {return_delivery_id: 13}],
}

it.each([
  [10, rental, 'Initial Dropoff'],
  [11, rental, 'Final Return'],
  [12, rental, 'Swap Dropoff'],
  [13, rental, 'Swap Return'],
  [14, rental, 'Move'],
  [null, rental, 'Move'],
  [undefined, {}, 'Initial Dropoff'],
  [0, {}, 'Move'],
  [10, null, 'Transport'],
])('shows delivery %s of the rental %j as "%s"', (deliveryId, itsRental, type) => {
  expect(getDeliveryType(itsRental, deliveryId)).toBe(type)
})
