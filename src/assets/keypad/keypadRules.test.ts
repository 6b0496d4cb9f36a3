import type {CompanyKeypadCode, KeypadCodeAssignment} from '@/api-types/assets'

import {
  getKeypadCodeName,
  getKeypadOwner,
  sortKeypadCodes,
  splitKeypadCodes,
  withCompanyCode,
} from './keypadRules'

const code = (keypad_code_id: number, fields = {}) =>
  ({keypad_code_id, keypad_code: {keypad_code_id, code: '1'}, ...fields}) as CompanyKeypadCode
const onKeypad = (id: number, keypad_code_assignment_status_id: number, name = '') =>
  ({...code(id, {name}), keypad_code_assignment_status_id}) as unknown as KeypadCodeAssignment

it.each([
  [{name: 'Yard', is_local_code: true}, 'Yard'],
  [{name: '', user: {first_name: null, last_name: 'Bello'}, is_local_code: true}, 'Bello'],
  [{user: {first_name: '', last_name: ''}, is_local_code: true}, 'Local Code'],
  [{}, 'Unnamed Code'],
])('shows a keypad code with %j as "%s"', (fields, name) => {
  expect(getKeypadCodeName(code(1, fields))).toBe(name)
})

it("shows the company's name for a code, but the digits that are on the keypad", () => {
  const company = {1: code(1, {name: 'Yard', keypad_code: {keypad_code_id: 1, code: '2'}})}
  expect(withCompanyCode(onKeypad(1, 2, 'Old yard'), company)).toMatchObject({
    name: 'Yard',
    keypad_code: {code: '1'},
  })
})

it('separates pending, installed and available codes', () => {
  const company = Object.fromEntries([1, 2, 3, 4, 5, 6].map(id => [id, code(id)]))
  const assignments = [onKeypad(1, 2), onKeypad(2, 1), onKeypad(3, 3), onKeypad(4, 6), onKeypad(5, 4)]
  const {pending, installed, available} = splitKeypadCodes(assignments, company)
  const ids = (codes: Pick<CompanyKeypadCode, 'keypad_code'>[]) =>
    codes.map(({keypad_code}) => keypad_code.keypad_code_id)
  expect([pending, installed, available].map(ids)).toEqual([[2, 3, 4], [1], [5, 6]])
})

it('sorts codes by status, then by name', () => {
  const codes = [onKeypad(1, 3, 'A'), onKeypad(2, 1, 'b'), onKeypad(3, 1, 'C')]
  expect(sortKeypadCodes(codes).map(({name}) => name)).toEqual(['C', 'b', 'A'])
})

it.each([
  ['not on rent', null, {}, {kind: 'asset', id: 7}],
  ['on rent', 4, {4: {rental_status_id: 5}}, {kind: 'rental', id: 4}],
  ['off rent, waiting for pickup', 4, {4: {rental_status_id: 6}}, {kind: 'rental', id: 4}],
  ['rental not loaded yet', 4, {}, {kind: 'rental', id: 4}],
  ['rental completed', 4, {4: {rental_status_id: 7}}, {kind: 'asset', id: 7}],
])("uses the rental's codes during a rental, else the asset's: %s", (_, rental_id, rentals, owner) => {
  expect(getKeypadOwner(7, {rental_id}, rentals as never)).toEqual(owner)
})
