import {LocaleSettings} from '@/utils/LocaleSettings'

import {withDay, withEnd, withStart, type TimeSpan} from './timeSpan'

afterEach(LocaleSettings.reset)

it("moves a time span to another day in the company's time zone, not the phone's", () => {
  LocaleSettings.set({timezone: 'Pacific/Auckland'})
  const monday = {startTime: new Date('2027-01-04T08:30+13:00'), endTime: new Date('2027-01-04T23:45+13:00')}
  const friday = withDay(monday, new Date('2027-01-08T00:10+13:00'), 'company')
  expect(friday).toEqual({
    startTime: new Date('2027-01-08T08:30+13:00'),
    endTime: new Date('2027-01-08T23:45+13:00'),
  })
  // A phone's picker may return the time with today's date and the current seconds.
  expect(withEnd(friday, new Date('2027-02-01T10:15:42+13:00'), 'company').endTime).toEqual(
    new Date('2027-01-08T10:15+13:00'),
  )
})

it.each([
  ['on the first day if that is after the start', '16:30', '2026-12-17T16:30'],
  ['on the next day if it would be before the start', '02:15', '2026-12-18T02:15'],
])('sets the end of an entry across midnight to a time %s', (_, time, end) => {
  const night = {startTime: new Date('2026-12-17T13:00'), endTime: new Date('2026-12-18T13:00')}
  expect(withEnd(night, new Date(`2026-12-17T${time}`), 'phone').endTime).toEqual(new Date(end))
})

it.each([
  ['to a time after midnight', ['01:00'], '2026-12-18T01:00'],
  ['back to before midnight after a mistake', ['01:00', '22:30'], '2026-12-17T22:30'],
  ['to an earlier time in the evening', ['19:00'], '2026-12-17T19:00'],
])('sets the start of a night shift %s', (_, times, start) => {
  const [startTime, endTime] = [new Date('2026-12-17T22:00'), new Date('2026-12-18T06:00')]
  let night: TimeSpan = {startTime, endTime, recordedStart: startTime, recordedEnd: endTime}
  for (const time of times) night = withStart(night, new Date(`2026-12-17T${time}`), 'phone')
  expect(night).toMatchObject({startTime: new Date(start), endTime})
})

it('sets the end of a night shift back to the next morning after a mistake', () => {
  const recordedEnd = new Date('2026-12-18T06:00')
  const night = {startTime: new Date('2026-12-17T21:00'), endTime: recordedEnd, recordedEnd}
  const slip = withEnd(night, new Date('2026-12-17T22:30'), 'phone')
  expect(withEnd(slip, new Date('2026-12-17T05:30'), 'phone').endTime).toEqual(new Date('2026-12-18T05:30'))
})
