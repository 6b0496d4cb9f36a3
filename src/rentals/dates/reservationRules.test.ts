import {getChanges, getOtherReservations, withStart} from './reservationRules'

const at = (time: string) => new Date(`2027-03-01T${time}Z`)

it.each([
  ['stays, five minutes after the start', '10:00:00', '10:05:00', '10:05:00'],
  ['makes room for one slot', '10:02:37', '10:05:00', '10:07:00'],
  ['stays behind no start', '12:00:00', '10:05:00', '12:05:00'],
])('the end of a rental %s', (_, start, end, expected) => {
  expect(withStart(at(start), at(end))).toEqual({startDate: at(start), endDate: at(expected)})
})

it('tells the server of what was changed alone', () => {
  const rental = {start_date: '2027-03-01T10:00:00+00:00', end_date: null}
  const startDate = at('10:00:00')
  expect(getChanges({startDate}, rental)).toEqual({})
  expect(getChanges(withStart(at('12:00:00'), undefined), rental)).toEqual({
    start_date: '2027-03-01T12:00:00.000Z',
  })
  expect(getChanges({startDate, endDate: at('11:00:00')}, rental)).toEqual({
    end_date: '2027-03-01T11:00:00.000Z',
  })
  expect(
    getChanges({startDate, endDate: at('11:00:00')}, {...rental, end_date: '2027-03-01T11:00:00Z'}),
  ).toEqual({})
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
