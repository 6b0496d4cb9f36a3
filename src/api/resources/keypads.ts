import type {CompanyKeypadCode, KeypadCodeAssignment, KeypadEntry} from '@/api-types/assets'

import {get, patch, post, remove, resource, required} from '../request/resource'

const ACCEPTED = [200, 201, 204]

/**
 * The requests for the door codes of machines: the codes of a company, and the machines that use them. While a machine
 * is on rent, it has the codes of its rental.
 */
// prettier-ignore
export const {endpoints: KeypadEndpoints, publishers: KeypadJobs} = resource({
  fetchAssetKeypadCodes: get('/assets/{assetId}/keypad-codes', 200, 'keypadCodes', required<KeypadCodeAssignment[]>),
  fetchRentalKeypadCodes: get('/rentals/{rentalId}/keypad-codes', 200, 'keypadCodes', required<KeypadCodeAssignment[]>),
  assignAssetKeypadCode: post('/assets/{assetId}/assign-keypad-code {keypad_code_id}', ACCEPTED, 'assigned'),
  assignRentalKeypadCode: post('/rentals/{rentalId}/assign-keypad-code {keypad_code_id}', ACCEPTED, 'assigned'),
  removeAssetKeypadCode: remove('/assets/{assetId}/assign-keypad-code/{assignmentId}', ACCEPTED, 'removed'),
  removeRentalKeypadCode: remove('/rentals/{rentalId}/assign-keypad-code/{assignmentId}', ACCEPTED, 'removed'),

  fetchCompanyKeypadCodes: get('/companies/{companyId?}/keypad-codes', 200, 'keypadCodes', required<CompanyKeypadCode[]>),
  updateCompanyKeypadCode: patch('/companies/{companyId}/keypad-codes/{keypadCodeId}', ACCEPTED, 'updated'),
  deleteCompanyKeypadCode: remove('/companies/{myCompany}/keypad-codes/{keypadCodeId}', 204, 'deleteSuccess'),

  fetchAssetKeypadEntries: get('/assets/{assetId}/keypad-entries', 200, 'keypadEntries', required<KeypadEntry[]>),
  fetchRentalKeypadEntries: get('/rentals/{rentalId}/keypad-entries', 200, 'keypadEntries', required<KeypadEntry[]>),
})
