/** @jest-environment node */
import {NoUnusedFragmentsRule, specifiedRules, validate} from 'graphql'

import * as fleetDocuments from '@/assets/fleet/documents'

import {fleet} from './fleet'

// Some documents are fragments for others to use.
const rules = specifiedRules.filter(rule => rule !== NoUnusedFragmentsRule)

it.each([{service: fleet, documents: Object.values(fleetDocuments)}])(
  'knows all that the app asks of $service.path',
  ({service, documents}) => {
    const faults = documents.flatMap(document => validate(service.schema, document, rules))
    expect(faults.map(String)).toEqual([])
  },
)
