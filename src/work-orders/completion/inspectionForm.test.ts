import {LocaleSettings} from '@/utils/LocaleSettings'
import {areComplete} from '@/utils/readings'

import {HARD_DOWN, withNewItem} from './failedItems'
import {type InspectionForm, openForm, toChanges, withItems} from './inspectionForm'

const INSPECTION_ID = 84
const brakes = {id: 1, description: 'Brakes', severity_level_id: 1}
const mirror = {description: 'Mirror', severity_level_id: HARD_DOWN}

const passed = openForm([], {hours: 12.3456, odometer: 905.5})
const oneFailed = openForm([brakes])
const failed = withItems(oneFailed, withNewItem(oneFailed.items, mirror))

afterEach(LocaleSettings.reset)

it.each<[string, InspectionForm, object]>([
  ['passed', passed, {hours_at_service: 12.35, mileage_at_service: 905.5, closing_args: {passed: 'true'}}],
  [
    'failed, with one work order for all items',
    failed,
    {
      hours_at_service: null,
      mileage_at_service: null,
      closing_args: {
        failing_items: [
          {
            description: '2 Failed inspection items | \nINSP-84',
            severity_level_id: 2,
            notes: ['Brakes\nMirror\n'],
          },
        ],
      },
    },
  ],
  [
    'failed, tied to an open work order, with readings that update the asset',
    {
      ...failed,
      isCombined: false,
      tiedTo: '70',
      hours: ' 13 ',
      odometer: '0',
      updatesHours: true,
      updatesOdometer: true,
    },
    {
      hours_at_service: 13,
      mileage_at_service: 0,
      closing_args: {
        asset_hours: 13,
        asset_odometer: 0,
        failing_items: [
          {description: 'Brakes', severity_level_id: '1'},
          {description: 'Mirror', severity_level_id: '2'},
        ],
        assign_to_work_order_id: 70,
      },
    },
  ],
  [
    'passed because all failed items were removed',
    withItems({...failed, tiedTo: '70'}, []),
    {hours_at_service: null, mileage_at_service: null, closing_args: {passed: 'true'}},
  ],
])('closes an inspection that %s', (_, form, changes) => {
  expect(toChanges(form, INSPECTION_ID)).toEqual({work_order_status_id: 3, ...changes})
})

it.each<[string, string, number | null | undefined]>([
  ['en-US', '1234.5', 1234.5],
  ['en-US', '.5', 0.5],
  ['en-US', ' ', null],
  ['en-US', '812,5', 812.5],
  ['en-US', '1,234', undefined],
  ['de-DE', '1,234', 1.23],
  ['de-DE', '1.234', undefined],
  ['no locale', '1234.567', 1234.57],
  ['en-US', '1,234.5', undefined],
  ['en-US', '12 h', undefined],
  ['en-US', '-3', undefined],
  ['en-US', '1e5', undefined],
  ['en-US', '.', undefined],
])('in %s, reads the entry "%s" as %s', (locale, entry, reading) => {
  LocaleSettings.set({locale})
  const form = {...passed, hours: entry, odometer: entry}
  expect(areComplete(form)).toBe(reading !== undefined)
  if (reading === undefined) return
  expect(toChanges(form, INSPECTION_ID)).toMatchObject({
    hours_at_service: reading,
    mileage_at_service: reading,
  })
})

it('requires a reading if it should update the asset', () => {
  expect(areComplete({...passed, hours: ' ', updatesHours: true})).toBe(false)
  expect(areComplete({...passed, odometer: '', updatesOdometer: true})).toBe(false)
})

it('shows the odometer in kilometers if the company uses them, and sends miles', () => {
  LocaleSettings.set({unit: 'metric'})
  const form = openForm([], {odometer: 905.5})
  expect(form.odometer).toBe('1457.26')
  expect(toChanges(form, INSPECTION_ID).mileage_at_service).toBe(905.5)
  const typed = toChanges({...form, odometer: '20000'}, INSPECTION_ID).mileage_at_service
  expect(typed).toBe(12427.42)
  expect(openForm([], {odometer: typed!}).odometer).toBe('20000')
})
