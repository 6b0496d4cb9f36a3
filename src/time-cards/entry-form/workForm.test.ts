import type {TimeCardEntry, WorkCode} from '@/api-types/time'

import {completeCodes, openWorkForm, rebase, revisionOf, type WorkForm} from './workForm'

const day = new Date('2026-12-17T00:00')
const entry = {
  entry_id: '1',
  event_type_id: 1,
  start_date: '2026-12-17T14:00:00.250Z',
  end_date: '2026-12-17T20:00:00.250Z',
  job: {job_id: 5, name: 'Bridge'},
  work_codes: [{work_code_id: 8, name: 'Repair', custom_id: '10'}],
  notes: 'Dry',
} as TimeCardEntry
const form = (changes: Partial<TimeCardEntry> = {}) => openWorkForm({...entry, ...changes}, day)

const LATER = new Date('2026-12-17T21:00Z')
const EARLIER = '2026-12-17T19:00:00.000Z'

it.each<[string, Partial<WorkForm>, Partial<TimeCardEntry>, object, string[]]>([
  ['of different things, both', {notes: 'Wet'}, {end_date: EARLIER}, {notes: 'Wet', end_date: EARLIER}, []],
  ['of the same thing, neither unasked', {notes: 'Wet'}, {notes: 'Hot'}, {notes: 'Wet'}, ['Notes: Hot']],
  ['of the work, all of it', {job: null}, {work_codes: []}, {work_code_ids: [8]}, ['Work: Bridge (5)']],
  // The server has left out the milliseconds.
  [
    'that are one, sent at a try whose answer got lost',
    {endTime: LATER},
    {start_date: '2026-12-17T14:00:00Z', end_date: LATER.toISOString()},
    {end_date: LATER.toISOString()},
    [],
  ],
])('keeps of two changes %s', (_, own, theirs, saved, told) => {
  const {form: rebased, overtaken} = rebase({...form(), ...own}, form(), form(theirs))
  expect(revisionOf(rebased, true)).toMatchObject(saved)
  expect(overtaken).toEqual(told)
})

it('completes the codes that are offered, and keeps all others: their work would be booked without them', () => {
  const [repair, survey] = [{work_code_id: 8}, {work_code_id: 9}] as WorkCode[]
  const offered = {...repair, name: 'Repair'}
  expect(completeCodes([repair, survey], [offered])).toEqual([offered, survey])
})

it('keeps what an entry tells only by number', () => {
  const ids = {branch_id: 1, asset_id: 2, work_order_id: 3, job_id: 4}
  const told = {branch: null, asset: null, work_order: null, job: null, event_type_id: undefined}
  expect(revisionOf(form({...told, ...ids}), true)).toMatchObject(ids)
  expect(revisionOf(form({...told, event_type: 'BREAK'}), true).event_type_id).toBe(3)
})

it('ends time that has run since yesterday now', () => {
  const now = new Date('2026-12-18T06:10')
  const running = openWorkForm({...entry, end_date: null}, day, now)
  expect(running.endTime).toEqual(now)
})
