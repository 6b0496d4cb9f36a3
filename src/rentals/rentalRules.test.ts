import {RENTAL_STATUS, RENTAL_TYPE} from '@/api/rules/rentalStatus'
import type {Rental} from '@/api-types/rentals'

import {
  countRentalDays,
  getRentalsSectionsData,
  isMissingFinalInspection,
  isMissingInitialInspection,
  mustChangeStatus,
} from './rentalRules'

const {SCHEDULED, ON_RENT, OFF_RENT, COMPLETED, CANCELED, BILLED} = RENTAL_STATUS
const quick = {rental_type_id: RENTAL_TYPE.VELLOQ}
const inspected = {delivery_id: 1, delivery_details: {hours_reading: 0}}
const announced = {delivery_id: 1, delivery_details: {hours_reading: null}}

it.each([
  ['reserved', {...quick, rental_status_id: SCHEDULED}, [false, false]],
  ['on rent', {...quick, rental_status_id: ON_RENT, drop_off_delivery: announced}, [true, false]],
  [
    'on rent and inspected',
    {...quick, rental_status_id: ON_RENT, drop_off_delivery: inspected},
    [false, false],
  ],
  ['off rent', {...quick, rental_status_id: OFF_RENT, drop_off_delivery: inspected}, [false, true]],
  ['billed', {...quick, rental_status_id: BILLED}, [true, true]],
  ['canceled', {...quick, rental_status_id: CANCELED}, [false, false]],
  ['standard rental', {rental_type_id: RENTAL_TYPE.STANDARD, rental_status_id: COMPLETED}, [false, false]],
])('finds the missing inspections of a rental: %s', (_, fields, missing) => {
  const rental = fields as Rental
  expect([isMissingInitialInspection(rental), isMissingFinalInspection(rental)]).toEqual(missing)
})

it.each([
  ['reserved', SCHEDULED, [true, true]],
  ['started', ON_RENT, [false, true]],
  ['ended', OFF_RENT, [false, false]],
  ['returned before its inspection was saved', COMPLETED, [false, false]],
  ['canceled, so that the server can refuse it', CANCELED, [true, true]],
])('checks if a rental can still be started and ended: %s', (_, rental_status_id, ahead) => {
  expect([ON_RENT, OFF_RENT].map(nextStatus => mustChangeStatus({rental_status_id}, nextStatus))).toEqual(
    ahead,
  )
})

it.each([
  ['2026-11-02T08:00:00Z', '45 days'],
  ['2026-12-16T06:30:00Z', '1 day'],
  ['2026-12-17T05:00:00Z', 'Less than a day'],
  [null, undefined],
])('shows the time on rent since %s as %s', (start, days) => {
  expect(countRentalDays(start, new Date('2026-12-17T09:00:00Z'))).toBe(days)
})

it('groups rentals by their current location', () => {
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
