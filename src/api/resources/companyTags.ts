import type {CompanyTag} from '@/api-types/workOrders'

import {get, patch, post, resource, required} from '../request/resource'

/** The labels that a company defines for its work orders. */
export const {endpoints: ServiceTagEndpoints, publishers: ServiceTagJobs} = resource({
  fetchAll: get('/work-orders/company-tags{q}', 200, 'tags', required<CompanyTag[]>),
  fetch: get('/work-orders/company-tags/{tagId}{q}', 200, 'tag', required<CompanyTag>),
  add: post('/work-orders/company-tags', 200, 'tag', required<CompanyTag>),
  update: patch('/work-orders/company-tags/{tagId}', 200, 'updated'),
})
