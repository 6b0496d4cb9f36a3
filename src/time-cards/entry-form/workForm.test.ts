import type {TimeCardEntry, WorkCode} from '@/api-types/time'

import {completeCodes, openWorkForm, mergeChanges, revisionOf, type WorkForm} from './workForm'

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
  ['keeps both if fields differ', {notes: 'Wet'}, {end_date: EARLIER}, {notes: 'Wet', end_date: EARLIER}, []],
  ['reports a conflict in the same field', {notes: 'Wet'}, {notes: 'Hot'}, {notes: 'Wet'}, ['Notes: Hot']],
  ['treats job and codes as one', {job: null}, {work_codes: []}, {work_code_ids: [8]}, ['Work: Bridge (5)']],
  // The server has left out the milliseconds.
  [
    "recognizes the user's own change after a lost answer",
    {endTime: LATER},
    {start_date: '2026-12-17T14:00:00Z', end_date: LATER.toISOString()},
    {end_date: LATER.toISOString()},
    [],
  ],
])("merges the user's changes with those of a colleague: %s", (_, own, theirs, saved, told) => {
  const {form: merged, conflicts} = mergeChanges({...form(), ...own}, form(), form(theirs))
  expect(revisionOf(merged, true)).toMatchObject(saved)
  expect(conflicts).toEqual(told)
})

it('fills in the details of offered work codes, and keeps codes that are not offered', () => {
  const [repair, survey] = [{work_code_id: 8}, {work_code_id: 9}] as WorkCode[]
  const offered = {...repair, name: 'Repair'}
  expect(completeCodes([repair, survey], [offered])).toEqual([offered, survey])
})

it('keeps the branch, asset, work order and job of an entry if only their ids are known', () => {
  const ids = {branch_id: 1, asset_id: 2, work_order_id: 3, job_id: 4}
  const told = {branch: null, asset: null, work_order: null, job: null, event_type_id: undefined}
  expect(revisionOf(form({...told, ...ids}), true)).toMatchObject(ids)
  expect(revisionOf(form({...told, event_type: 'BREAK'}), true).event_type_id).toBe(3)
})

it('suggests now as the end of an entry that has been running since yesterday', () => {
  const now = new Date('2026-12-18T06:10')
  const running = openWorkForm({...entry, end_date: null}, day, now)
  expect(running.endTime).toEqual(now)
})
