import {post, optional, resource} from '../request/resource'

/** Deliveries bring rented machines and fetch them back; each ends with an inspection. */
export const {endpoints: DeliveryEndpoints, publishers: DeliveryPublishers} = resource({
  createDeliveryInspection: post(
    '/deliveries/{deliveryId}/delivery-inspections',
    201,
    'delivery',
    optional<unknown>,
  ),
})
