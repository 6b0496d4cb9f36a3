import {fromDeviceClock, toDeviceClock, toNoon} from './companyClock'
import {LocaleSettings} from './LocaleSettings'

afterEach(LocaleSettings.reset)

it.each([
  ['in winter', 'America/Los_Angeles', '2027-01-05T06:30:05Z', new Date(2027, 0, 4, 22, 30, 5)],
  ['at midnight', 'Pacific/Auckland', '2027-06-04T12:00:00Z', new Date(2027, 5, 5, 0, 0, 0)],
  [
    'an hour after the clocks changed',
    'America/Chicago',
    '2027-03-14T09:00:00Z',
    new Date(2027, 2, 14, 4, 0, 0),
  ],
  ['before the clocks change', 'America/Chicago', '2027-03-14T07:00:00Z', new Date(2027, 2, 14, 1, 0, 0)],
])('converts a time to the company’s time zone for a picker and back (%s)', (_, timezone, instant, shown) => {
  LocaleSettings.set({timezone})
  expect(toDeviceClock(new Date(instant))).toEqual(shown)
  expect(fromDeviceClock(shown)).toEqual(new Date(instant))
})

it('converts an evening to noon, so that the day is the same in UTC', () => {
  LocaleSettings.set({timezone: 'America/Chicago'})
  expect(toNoon(new Date('2027-01-04T22:00-06:00'))).toEqual(new Date('2027-01-04T12:00-06:00'))
})
