import type {TimeCardEntry} from '@/api-types/time'

import {extractLatestAssetIdsFromEntries, getLastConsecutiveStatusEntry} from './entries'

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
])('%s since, case %#', (status, entries, start) => {
  expect(getLastConsecutiveStatusEntry(status, entries)?.start_date).toBe(start && at(start))
})

it('names each asset once, the latest first', () => {
  const entries = [1, 2, 1, undefined, 3, 4].map(id => entry('ON', '08:00:00', '09:00:00', id))
  expect(extractLatestAssetIdsFromEntries(entries)).toEqual([4, 3, 1])
})
