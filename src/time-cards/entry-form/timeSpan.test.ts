import {LocaleSettings} from '@/utils/LocaleSettings'

import {withDay, withEnd, withStart, type TimeSpan} from './timeSpan'

afterEach(LocaleSettings.reset)

it("moves a span to another day of the company's, not of this phone's", () => {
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
  ['of the day on which it began', '16:30', '2026-12-17T16:30'],
  ['of the next day, when it began later than that', '02:15', '2026-12-18T02:15'],
])('ends time that was recorded past midnight at a time %s', (_, time, end) => {
  const night = {startTime: new Date('2026-12-17T13:00'), endTime: new Date('2026-12-18T13:00')}
  expect(withEnd(night, new Date(`2026-12-17T${time}`), 'phone').endTime).toEqual(new Date(end))
})

it.each([
  ['past midnight', ['01:00'], '2026-12-18T01:00'],
  ['back before midnight after a slip', ['01:00', '22:30'], '2026-12-17T22:30'],
  ['earlier in the evening', ['19:00'], '2026-12-17T19:00'],
])('moves the start of a night shift %s', (_, times, start) => {
  const [startTime, endTime] = [new Date('2026-12-17T22:00'), new Date('2026-12-18T06:00')]
  let night: TimeSpan = {startTime, endTime, recordedStart: startTime, recordedEnd: endTime}
  for (const time of times) night = withStart(night, new Date(`2026-12-17T${time}`), 'phone')
  expect(night).toMatchObject({startTime: new Date(start), endTime})
})

it('takes the end of a night shift back to the morning after a slip to the evening', () => {
  const recordedEnd = new Date('2026-12-18T06:00')
  const night = {startTime: new Date('2026-12-17T21:00'), endTime: recordedEnd, recordedEnd}
  const slip = withEnd(night, new Date('2026-12-17T22:30'), 'phone')
  expect(withEnd(slip, new Date('2026-12-17T05:30'), 'phone').endTime).toEqual(new Date('2026-12-18T05:30'))
})
