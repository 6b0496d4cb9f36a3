import type {TimeCardEntry} from '@/api-types/time'

import {
  breakEntryIntoEventRequestAndActiveEntryAppends,
  extractLatestAssetIdsFromEntries,
  getLastConsecutiveStatusEntry,
  getStatusStart,
} from './entries'

const at = (time: string) => `2026-12-17T${time}Z`

const entry = (event_type: string, start: string, end: string, asset_id?: number) =>
  ({event_type, start_date: at(start), end_date: at(end), asset_id}) as TimeCardEntry

const early = entry('ON', '08:00:00', '09:00:00')
const middle = entry('ON', '09:00:00', '10:00:00')

it.each([
  ['ON', [early, middle, entry('ON', '10:01:00', '12:00:00')], '08:00:00'],
  ['ON', [early, middle, entry('ON', '10:01:01', '12:00:00')], '10:01:01'],
  ['ON', [entry('BREAK', '07:00:00', '08:00:00'), early], '08:00:00'],
  ['ON', [early, entry('BREAK', '09:00:00', '10:00:00')], undefined],
  ['BREAK', [early, entry('BREAK', '09:00:00', '10:00:00')], '09:00:00'],
  ['OFF', [early, middle], '09:00:00'],
  ['OFF', [], undefined],
])('finds the start of the latest %s entries without a gap (case %#)', (status, entries, start) => {
  expect(getLastConsecutiveStatusEntry(status, entries)?.start_date).toBe(start && at(start))
})

it.each([
  ['the first of several entries without a gap', 'ON', '09:00:00', [early, middle], '08:00:00'],
  ['nothing while the entries are not loaded', 'ON', '10:00:00', undefined, undefined],
  ['the clock if the entries do not contain the clock-in yet', 'ON', '10:30:00', [early, middle], '10:30:00'],
  ['the end of the last entry after a clock-out', 'OFF', '10:00:05', [early, middle], '10:00:00'],
  ['the clock during a break if the entries are not loaded', 'BREAK', '10:00:00', undefined, '10:00:00'],
] as const)('takes the start of the status from %s', (_, time_tracking_state, date, entries, start) => {
  const status = {time_tracking_state, status_date: at(date)}
  expect(getStatusStart(status, entries && [...entries])).toBe(start && at(start))
})

it('lists each asset once, the latest first', () => {
  const entries = [1, 2, 1, undefined, 3, 4].map(id => entry('ON', '08:00:00', '09:00:00', id))
  expect(extractLatestAssetIdsFromEntries(entries)).toEqual([4, 3, 1])
})

it.each(['Pump, valve', {content: 'Pump, valve'}, [{content: 'Pump,'}, {content: 'valve'}]])(
  'copies the job and the notes of an entry into the new clock event (case %#)',
  notes => {
    const job = {job_id: 6, name: 'Bridge'}
    const {eventRequest} = breakEntryIntoEventRequestAndActiveEntryAppends({job, notes})
    expect(eventRequest).toMatchObject({job_id: 6, notes: 'Pump, valve'})
  },
)
