import type {TimeEntry} from '@/api-types/time'

import {calculateTotalTime, createTimeline, groupTimeByUser, withUser} from './timeRules'

const at = (time: string) => `2027-01-04T${time}:00Z`
const now = Date.parse(at('12:00'))

const entry = (entry_id: string, user_id: number, start: string, end?: string, fields: object = {}) =>
  ({
    entry_id,
    user: user_id ? {user_id, first_name: 'User', last_name: String(user_id)} : undefined,
    start_date: at(start),
    end_date: end ? at(end) : null,
    notes: null,
    ...fields,
  }) as TimeEntry

const entries = withUser([
  entry('4', 2, '11:30'),
  entry('3', 1, '09:00', '10:00'),
  entry('2', 2, '08:00', '09:00'),
  entry('1E-7', 1, '08:00', '08:30', {notes: [{content: ' Pump '}, {content: ' '}, {}]}),
  entry('0', 0, '01:00', '07:00'),
])

it('counts running time, but no time without a user or a start', () => {
  expect(calculateTotalTime(entries, now)).toBe('3 hr')
  expect(groupTimeByUser(entries, now)).toEqual([
    {id: 2, fullName: 'User 2', duration: '1 hr 30 min'},
    {id: 1, fullName: 'User 1', duration: '1 hr 30 min'},
  ])
  expect(calculateTotalTime([entry('5', 1, '10:00', '09:00')], now)).toBe('None')
  const withoutStart = entry('E-6', 1, '08:00', '09:00', {start_date: null})
  expect(calculateTotalTime([...entries, withoutStart], now)).toBe('3 hr')
})

it('lists the oldest time entry first', () => {
  expect(createTimeline(entries, now)).toMatchObject([
    {entry: {entry_id: '2'}, isOldEntry: false},
    {entry: {entry_id: '1E-7'}, isOldEntry: true, notes: 'Pump'},
    {entry: {entry_id: '3'}},
    {entry: {entry_id: '4'}, duration: '30 m'},
  ])
})
