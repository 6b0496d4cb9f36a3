import {getDeliveryType} from './deliveryTypes'

const rental = {
  drop_off_delivery_id: 10,
  return_delivery_id: 11,
  equipment_assignments: [{drop_off_delivery_id: 12, return_delivery_id: 14}],
}

it.each([
  [rental, 10, 'Initial Dropoff'],
  [rental, 11, 'Final Return'],
  [rental, 12, 'Swap Dropoff'],
  [rental, 14, 'Swap Return'],
  [rental, 13, 'Move'],
  [{equipment_assignments: [{}]}, 0, 'Move'],
  [undefined, undefined, 'Initial Dropoff'],
  [null, 10, 'Transport'],
])('of %j, delivery %s is: %s', (of, deliveryId, type) => {
  expect(getDeliveryType(of, deliveryId)).toBe(type)
})
