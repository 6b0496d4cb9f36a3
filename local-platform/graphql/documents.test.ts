/** @jest-environment node */
import {NoUnusedFragmentsRule, specifiedRules, validate} from 'graphql'

import * as fleetDocuments from '@/assets/fleet/documents'
import * as inventoryDocuments from '@/inventory/service/documents'

import {fleet} from './fleet'
import {inventory} from './inventory'

// Some documents contain only fragments, which other documents use.
const rules = specifiedRules.filter(rule => rule !== NoUnusedFragmentsRule)

it.each([
  {service: fleet, documents: Object.values(fleetDocuments)},
  {service: inventory, documents: Object.values(inventoryDocuments)},
])('supports all queries that the app sends to $service.path', ({service, documents}) => {
  const faults = documents.flatMap(document => validate(service.schema, document, rules))
  expect(faults.map(String)).toEqual([])
})
