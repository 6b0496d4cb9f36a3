import type {WorkOrder} from '@/api-types/workOrders'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {
  canComplete,
  openCompletion,
  toWorkOrderChanges,
  type WorkOrderCompletion,
} from './workOrderCompletion'

const NOW = new Date('2026-03-05T21:07:00Z')
const INTERNAL = {id: 3, billing_type_id: 3, name: 'Internal'}
const workOrder = {id: 7, asset_id: 9, billing_type_id: 2, notes: [{id: 1}]} as unknown as WorkOrder
const dvir = {...workOrder, work_order_originator: {originator_type: {originator_type_id: 2}}} as WorkOrder

const read = openCompletion(NOW, {hours: 812.346, odometer: 905.5})
const unread = openCompletion(NOW, {hours: 0})
const signed = {...unread, mechanicSignature: 'Marcus', signedOn: '2026-03-05T21:06:00.000Z'}
const closed = {date_completed: '2026-03-05T21:07:00.000Z', work_order_status_id: 3}

afterEach(LocaleSettings.reset)

it('starts with what the meters show, unless that is nothing', () => {
  expect([read.hours, read.odometer, unread.hours, unread.odometer]).toEqual(['812.35', '905.50', '', ''])
})

it.each<[string, WorkOrderCompletion, WorkOrder, object]>([
  ['as it was opened', read, workOrder, {hours_at_service: 812.35, mileage_at_service: 905.5}],
  ['without readings', unread, workOrder, {}],
  ['on another bill', {...unread, billingType: INTERNAL}, workOrder, {billing_type_id: 3}],
  [
    'with a reading for the asset, too',
    {...unread, hours: '12', updatesHours: true},
    workOrder,
    {hours_at_service: 12, closing_args: {asset_hours: 12}},
  ],
  [
    'of a driver’s report',
    {...signed, defectsCorrected: false},
    dvir,
    {closing_args: {signed_by: 'Marcus', signed_on: signed.signedOn, resolution: 'UNRESOLVED'}},
  ],
])('closes a work order %s', (_, form, record, changes) => {
  expect(toWorkOrderChanges(form, record)).toEqual({...closed, ...changes})
})

it('shows and takes kilometers where the company measures so, and sends miles', () => {
  LocaleSettings.set({unit: 'metric'})
  const form = openCompletion(NOW, {odometer: 905.5})
  expect(form.odometer).toBe('1457.26')
  const changes = toWorkOrderChanges({...form, updatesOdometer: true}, workOrder)
  expect(changes).toMatchObject({mileage_at_service: 905.5, closing_args: {asset_odometer: 905.5}})
})

it.each<[string, Partial<WorkOrderCompletion>, Partial<WorkOrder>, boolean]>([
  ['as it was opened', {}, {}, true],
  ['without a bill', {}, {billing_type_id: null}, false],
  ['with a bill chosen now', {billingType: INTERNAL}, {billing_type_id: null}, true],
  ['with blanks for its only note', {newNote: ' \n'}, {notes: []}, false],
  ['with its first note', {newNote: 'Done'}, {notes: []}, true],
  ['with an empty reading for the asset', {hours: '', updatesHours: true}, {}, false],
  ['of a driver’s report that nobody has judged', {mechanicSignature: 'Marcus'}, dvir, false],
  ['of a driver’s report signed with blanks', {mechanicSignature: ' ', defectsCorrected: true}, dvir, false],
  ['of a driver’s report, without a note', {...signed, defectsCorrected: true}, {...dvir, notes: []}, false],
  [
    'of a driver’s report, without a bill',
    {...signed, defectsCorrected: true},
    {...dvir, billing_type_id: null},
    true,
  ],
])('a work order %s can be completed, or not', (_, entries, fields, isPossible) => {
  expect(canComplete({...read, ...entries}, {...workOrder, ...fields})).toBe(isPossible)
})
