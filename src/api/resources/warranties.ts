import {get, post, remove, resource} from '../request/resource'

export const {endpoints: WarrantyEndpoints} = resource({
  fetch: get('/assets/{assetId}/warranties{q}'),
  attachWarranty: post('/assets/{assetId}/warranties {warranty_id}'),
  removeWarranty: remove('/assets/{assetId}/warranties/{warrantyId}'),
})
