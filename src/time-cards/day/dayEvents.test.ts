import type {TimeCardEntry} from '@/api-types/time'

import {formatEventRange, getActivityDisplayProps, getTimeSummary, groupByEventType} from './dayEvents'

/** Makes an entry from a text like "ON 8-10", or " 8-10" without a type. An entry without an end still runs. */
function entry(text: string, index: number): TimeCardEntry {
  const [event_type, hours] = text.split(' ')
  const [start, end] = hours.split('-').map(hour => hour && new Date(2026, 11, 17, 0, Number(hour) * 60))
  return {
    entry_id: String(index),
    event_type: event_type || undefined,
    start_date: (start as Date).toISOString(),
    end_date: end ? (end as Date).toISOString() : null,
    total_hours: end ? (String((Number(end) - Number(start)) / 3_600_000) as never) : null, // a server may send text
  } as TimeCardEntry
}

const describe = (texts: string[]) =>
  groupByEventType(texts.map(entry)).map(event => {
    const ids = event.activities!.map(({entry_id}) => entry_id).join()
    return `${event.event_type} ${formatEventRange(event, event.start_date)}, ${event.total_hours} h: ${ids}`.replace(
      /\s/g,
      ' ',
    )
  })

it.each([
  [
    'joins the activities between two breaks',
    ['ON 8-10', 'ON 10-12', 'BREAK 12-12.5', 'ON 12.5-17'],
    [
      'ON 8:00 AM - 12:00 PM, 4 h: 0,1',
      'BREAK 12:00 PM - 12:30 PM, 0.5 h: 2',
      'ON 12:30 PM - 5:00 PM, 4.5 h: 3',
    ],
  ],
  ['the oldest activity first', ['ON 10-12', 'ON 8-10'], ['ON 8:00 AM - 12:00 PM, 4 h: 1,0']],
  ['running time has no end', ['ON 8-10', 'ON 10-'], ['ON 8:00 AM - now, null h: 0,1']],
  [
    'time off the clock without a type',
    [' 0-8', 'ON 8-10'],
    ['undefined 12:00 AM - 8:00 AM, 8 h: 0', 'ON 8:00 AM - 10:00 AM, 2 h: 1'],
  ],
  ['no entries', [], []],
])('groups the entries of a day: %s', (_, entries, events) => expect(describe(entries)).toEqual(events))

it.each([
  ["breaks don't count", ['BREAK 7-8', 'ON 13-17.5', 'ON 8-12'], [8, 17.5, 8.5]],
  ['still at work', ['ON 8-12', 'ON 13-'], [8, undefined, 4]],
  ['never at work', ['OFF 8-12'], [undefined, undefined, undefined]],
])('shows start, end and total hours of a day: %s', (_, entries, [start, end, total]) => {
  const hourOf = (date?: string | null) => {
    const time = date ? new Date(date) : undefined
    return time && time.getHours() + time.getMinutes() / 60
  }
  const summary = getTimeSummary(entries.map(entry))
  expect([hourOf(summary.start_date), hourOf(summary.end_date), summary.total_hours]).toEqual([
    start,
    end,
    total,
  ])
})

const branch = {name: 'Tulsa, OK'}
const work_codes = [{work_code_id: 1, name: 'Repair', custom_id: '10', joined_code: '10-7'}]

it.each([
  ['nothing', {}, 'NA None'],
  ['a branch', {branch}, 'B Branch', 'Tulsa, OK'],
  ['work codes', {work_codes}, 'W Work Codes', 'Repair (10-7)'],
  ['a work order', {work_order: {id: 5, name: 'WO-5', description: 'Leak'}}, 'W Work Order', 'WO-5: Leak'],
  ['a work order of which only the id is known', {work_order_id: 5}, 'W Work Order', '5'],
  ['a branch and notes', {branch, notes: 'Wet'}, 'M Multiple', 'Tulsa, OK', 'Wet'],
])('shows what time was spent on: %s', (_, fields, head, ...texts) => {
  const {symbolText, title, details} = getActivityDisplayProps(fields as TimeCardEntry, true)
  expect([`${symbolText} ${title}`, ...details.map(({description}) => description)]).toEqual([head, ...texts])
})
