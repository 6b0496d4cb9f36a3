/** @jest-environment node */
import {NoUnusedFragmentsRule, specifiedRules, validate} from 'graphql'

import * as inventoryDocuments from '@/inventory/service/documents'

import {inventory} from './inventory'

// Some documents are fragments for others to use.
const rules = specifiedRules.filter(rule => rule !== NoUnusedFragmentsRule)

it.each([{service: inventory, documents: Object.values(inventoryDocuments)}])(
  'knows all that the app asks of $service.path',
  ({service, documents}) => {
    const faults = documents.flatMap(document => validate(service.schema, document, rules))
    expect(faults.map(String)).toEqual([])
  },
)
