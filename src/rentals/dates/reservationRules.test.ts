import {getChanges, getOtherReservations, withChosen} from './reservationRules'

const at = (time: string) => new Date(`2027-03-01T${time}Z`)

it.each([
  ['stays, five minutes after the start', '10:00:00', '10:05:00', '10:05:00'],
  ['makes room for one slot', '10:02:37', '10:05:00', '10:07:00'],
  ['stays behind no start', '12:00:00', '10:05:00', '12:05:00'],
])('the end of a rental %s', (_, start, end, expected) => {
  const rental = {start_date: '2027-03-01T09:00:00Z', end_date: at(end).toISOString()}
  expect(withChosen(rental, {startDate: at(start)})).toEqual({startDate: at(start), endDate: at(expected)})
})

// Only changed dates are sent, because a colleague may have changed the other one.
it.each([
  ['nothing', {}, {}],
  ['its end', {endDate: at('11:00:00')}, {end_date: '2027-03-01T11:00:00.000Z'}],
  ['its start', {startDate: at('08:00:00')}, {start_date: '2027-03-01T08:00:00.000Z'}],
  ['the same end again', {endDate: at('10:30:00')}, {}],
])('tells the server of what was changed alone: %s', (_, chosen, changes) => {
  const rental = {start_date: '2027-03-01T10:00:00+00:00', end_date: '2027-03-01T10:30:00Z'}
  expect(getChanges(withChosen(rental, chosen), rental)).toEqual(changes)
})

it('sends no date that a rental lacks', () => {
  const rental = {start_date: null as unknown as string, end_date: null}
  expect(getChanges(withChosen(rental, {}), rental)).toEqual({})
})

it('lists the reservations of others, the next first', () => {
  const reserved = (hour: number) => ({start_date: `2027-03-01T${hour}:00:00+00:00`, end_date: ''})
  const schedule = [reserved(16), reserved(12), reserved(10)]
  expect(getOtherReservations(schedule, {start_date: '2027-03-01T12:00:00Z'})).toEqual([
    reserved(10),
    reserved(16),
  ])
  expect(schedule).toHaveLength(3)
})
