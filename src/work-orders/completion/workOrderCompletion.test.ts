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

it('starts with the current meter readings, or with empty fields if they are 0 or unknown', () => {
  expect([read.hours, read.odometer, unread.hours, unread.odometer]).toEqual(['812.35', '905.50', '', ''])
  expect(openCompletion(NOW, {hours: '812.5' as never}).hours).toBe('812.50') // a server may send decimals as text
})

it.each<[string, WorkOrderCompletion, WorkOrder, object]>([
  ['with unchanged readings', read, workOrder, {hours_at_service: 812.35, mileage_at_service: 905.5}],
  ['without readings', unread, workOrder, {}],
  ['with another billing type', {...unread, billingType: INTERNAL}, workOrder, {billing_type_id: 3}],
  [
    'with new hours that also update the asset',
    {...unread, hours: '12', updatesHours: true},
    workOrder,
    {hours_at_service: 12, closing_args: {asset_hours: 12}},
  ],
  [
    'from a driver’s report, with signature and resolution',
    {...signed, defectsCorrected: false},
    dvir,
    {closing_args: {signed_by: 'Marcus', signed_on: signed.signedOn, resolution: 'UNRESOLVED'}},
  ],
])('closes a work order %s', (_, form, record, changes) => {
  expect(toWorkOrderChanges(form, record)).toEqual({...closed, ...changes})
})

it('shows the odometer in kilometers if the company uses them, and sends miles', () => {
  LocaleSettings.set({unit: 'metric'})
  const form = openCompletion(NOW, {odometer: 905.5})
  expect(form.odometer).toBe('1457.26')
  const changes = toWorkOrderChanges({...form, updatesOdometer: true}, workOrder)
  expect(changes).toMatchObject({mileage_at_service: 905.5, closing_args: {asset_odometer: 905.5}})
})

it.each<[string, Partial<WorkOrderCompletion>, Partial<WorkOrder>, boolean]>([
  ['allows completion without changes', {}, {}, true],
  ['requires a billing type', {}, {billing_type_id: null}, false],
  ['accepts a billing type chosen in the form', {billingType: INTERNAL}, {billing_type_id: null}, true],
  ['requires a note that is not only spaces', {newNote: ' \n'}, {notes: []}, false],
  ['accepts a first note written in the form', {newNote: 'Done'}, {notes: []}, true],
  ['requires hours if they should update the asset', {hours: '', updatesHours: true}, {}, false],
  ['requires an answer about the defects of a driver’s report', {mechanicSignature: 'Marcus'}, dvir, false],
  ['requires a signature on driver’s reports', {mechanicSignature: ' ', defectsCorrected: true}, dvir, false],
  ['requires a note for a driver’s report', {...signed, defectsCorrected: true}, {...dvir, notes: []}, false],
  [
    'requires no billing type for a driver’s report',
    {...signed, defectsCorrected: true},
    {...dvir, billing_type_id: null},
    true,
  ],
])('%s', (_, entries, fields, isPossible) => {
  expect(canComplete({...read, ...entries}, {...workOrder, ...fields})).toBe(isPossible)
})
