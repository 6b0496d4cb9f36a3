import {getChanges, getOtherReservations, withChosen} from './reservationRules'

const at = (time: string) => new Date(`2027-03-01T${time}Z`)

it.each([
  ['end is late enough', '10:00:00', '10:05:00', '10:05:00'],
  ['end is too early', '10:02:37', '10:05:00', '10:07:00'],
  ['end is before the start', '12:00:00', '10:05:00', '12:05:00'],
])('keeps the end of a rental at least five minutes after its start: %s', (_, start, end, expected) => {
  const rental = {start_date: '2027-03-01T09:00:00Z', end_date: at(end).toISOString()}
  expect(withChosen(rental, {startDate: at(start)})).toEqual({startDate: at(start), endDate: at(expected)})
})

// Only changed dates are sent, because a colleague may have changed the other one.
it.each([
  ['nothing changed', {}, {}],
  ['new end', {endDate: at('11:00:00')}, {end_date: '2027-03-01T11:00:00.000Z'}],
  ['new start', {startDate: at('08:00:00')}, {start_date: '2027-03-01T08:00:00.000Z'}],
  ['same end selected again', {endDate: at('10:30:00')}, {}],
])('sends only the changed dates: %s', (_, chosen, changes) => {
  const rental = {start_date: '2027-03-01T10:00:00+00:00', end_date: '2027-03-01T10:30:00Z'}
  expect(getChanges(withChosen(rental, chosen), rental)).toEqual(changes)
})

it('sends no dates for a rental without dates', () => {
  const rental = {start_date: null as unknown as string, end_date: null}
  expect(getChanges(withChosen(rental, {}), rental)).toEqual({})
})

it('lists the other reservations, the earliest first', () => {
  const reserved = (hour: number) => ({start_date: `2027-03-01T${hour}:00:00+00:00`, end_date: ''})
  const schedule = [reserved(16), reserved(12), reserved(10)]
  expect(getOtherReservations(schedule, {start_date: '2027-03-01T12:00:00Z'})).toEqual([
    reserved(10),
    reserved(16),
  ])
  expect(schedule).toHaveLength(3)
})
