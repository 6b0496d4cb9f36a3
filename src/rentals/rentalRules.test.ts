import {RENTAL_STATUS, RENTAL_TYPE} from '@/api/rules/rentalStatus'
import type {Rental} from '@/api-types/rentals'

import {
  countRentalDays,
  getRentalsSectionsData,
  isMissingFinalInspection,
  isMissingInitialInspection,
  isTurnAhead,
} from './rentalRules'

const {SCHEDULED, ON_RENT, OFF_RENT, COMPLETED, CANCELED, BILLED} = RENTAL_STATUS
const quick = {rental_type_id: RENTAL_TYPE.VELLOQ}
const inspected = {delivery_id: 1, delivery_details: {}}
const announced = {delivery_id: 1, delivery_details: null}

it.each([
  ['reserved', {...quick, rental_status_id: SCHEDULED}, [false, false]],
  ['on rent', {...quick, rental_status_id: ON_RENT, drop_off_delivery: announced}, [true, false]],
  [
    'on rent and inspected',
    {...quick, rental_status_id: ON_RENT, drop_off_delivery: inspected},
    [false, false],
  ],
  ['off rent', {...quick, rental_status_id: OFF_RENT, drop_off_delivery: inspected}, [false, true]],
  ['long gone', {...quick, rental_status_id: BILLED}, [true, true]],
  ['canceled', {...quick, rental_status_id: CANCELED}, [false, false]],
  ['done by a driver', {rental_type_id: RENTAL_TYPE.STANDARD, rental_status_id: COMPLETED}, [false, false]],
])('a rental, %s: which inspections are missing?', (_, fields, missing) => {
  const rental = fields as Rental
  expect([isMissingInitialInspection(rental), isMissingFinalInspection(rental)]).toEqual(missing)
})

it.each([
  ['is reserved', SCHEDULED, [true, true]],
  ['has started', ON_RENT, [false, true]],
  ['has ended', OFF_RENT, [false, false]],
  ['was returned before its inspection was recorded', COMPLETED, [false, false]],
  ['was canceled meanwhile', CANCELED, [true, true]],
])('a rental that %s: has it still to start, and to end?', (_, rental_status_id, ahead) => {
  expect([ON_RENT, OFF_RENT].map(turn => isTurnAhead({rental_status_id}, turn))).toEqual(ahead)
})

it.each([
  ['2026-11-02T08:00:00Z', '45 days'],
  ['2026-12-16T06:30:00Z', '1 day'],
  ['2026-12-17T05:00:00Z', 'Less than a day'],
  [null, undefined],
])('counts the days since %s', (start, days) => {
  expect(countRentalDays(start, new Date('2026-12-17T09:00:00Z'))).toBe(days)
})

it('puts rentals under the place where they are', () => {
  const at = (rental_id: number, current_location?: object | null) =>
    ({rental_id, current_location}) as unknown as Rental
  const yard = {
    nickname: '',
    street_1: '4 Main St, Dock 2',
    city: 'Joplin',
    state: {abbreviation: 'MO'},
    zip_code: '64801',
  }
  const rentals = [at(1, {nickname: 'Bridge'}), at(2, null), at(3, yard), at(4, {nickname: 'Bridge'}), at(5)]
  expect(
    getRentalsSectionsData(rentals).map(({title, data}) => [title, ...data.map(one => one.rental_id)]),
  ).toEqual([
    ['Bridge', 1, 4],
    ['Unassigned Location', 2, 5],
    ['4 Main St, Joplin, MO 64801', 3],
  ])
})
