import type {ServiceInterval, UpcomingServiceInterval} from '@/api-types/maintenance'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {
  getIntervalRemaining,
  getNextInterval,
  getPercentage,
  getPreviousInterval,
  getStrokeColor,
} from './serviceIntervals'

afterEach(LocaleSettings.reset)

const byTime = (value: number, name: string, percentage_used: number) =>
  [
    {time_interval_id: 1, usage_interval_id: null, percentage_used} as UpcomingServiceInterval,
    {time_interval: {value, unit: {name}}} as ServiceInterval,
  ] as const

const byUsage = (value: number, unit: string[] | null, percentage_used?: number) =>
  [
    {time_interval_id: null, usage_interval_id: 1, percentage_used} as UpcomingServiceInterval,
    {usage_interval: {value, unit: unit && {name: unit[0], abbreviation: unit[1]}}} as ServiceInterval,
  ] as const

const MILES = ['Miles', 'mi']
const HOURS = ['Hours', 'h']

it.each([
  ['12 weeks left', 75, byTime(365, 'Days', 0.75471936975666)],
  ['10 weeks overdue', 100, byTime(365, 'Days', 1.2)],
  ['0 weeks overdue', 100, byTime(365, 'Days', 1.01)], // not "0 weeks left"
  ['26 weeks left', 50, byTime(12, 'Months', 0.5)],
  ['26 weeks left', 50, byTime(1, 'Year', 0.5)],
  [undefined, 50, byTime(3, 'Quarters', 0.5)],
  ['5354 miles remaining', 10, byUsage(6000, MILES, 0.107513333333333)],
  ['35 hours overdue', 100, byUsage(250, HOURS, 1.14)],
  ['35 overdue', 100, byUsage(250, null, 1.14)],
  [undefined, 0, byUsage(6000, MILES)],
])('shows %s and %i %% used', (text, percentage, [interval, lengths]) => {
  expect(getIntervalRemaining(interval, lengths)).toBe(text)
  expect(getPercentage(interval)).toBe(percentage)
})

it('shows service intervals in kilometers if the company uses them', () => {
  LocaleSettings.set({unit: 'metric'})
  const [interval, lengths] = byUsage(6000, MILES, 0.107513333333333)
  const points = {...interval, previous_interval: 18_000, next_interval: 24_000}
  expect(getIntervalRemaining(points, lengths)).toBe('8616 kilometers remaining')
  expect([getPreviousInterval(points, lengths), getNextInterval(points, lengths)]).toEqual(['28968', '38624'])
})

it('rounds the hours of a service, also if they come as a text', () => {
  const [interval, lengths] = byUsage(250, HOURS, 0.5)
  const points = {...interval, previous_interval: 125.69999999999999, next_interval: '375.00' as never}
  expect([getPreviousInterval(points, lengths), getNextInterval(points, lengths)]).toEqual(['125.7', '375'])
})

it.each([
  ['by time', byTime(365, 'Days', 0)],
  ['by use', byUsage(250, HOURS, 0)],
])('leaves unknown previous and next services empty: interval %s', (_, [interval, lengths]) => {
  const points = {...interval, previous_interval: null, next_interval: null}
  expect([getPreviousInterval(points, lengths), getNextInterval(points, lengths)]).toEqual([
    undefined,
    undefined,
  ])
})

it('uses different colors for services that are in time, due soon and overdue', () => {
  const colorOf = (warn_exceeded: boolean, trigger_exceeded: boolean) =>
    getStrokeColor({warn_exceeded, trigger_exceeded} as UpcomingServiceInterval)
  expect(new Set([colorOf(false, false), colorOf(true, false), colorOf(true, true)]).size).toBe(3)
})
