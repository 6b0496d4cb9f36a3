import type {FailedTask} from '@/api/rules/taskListRules'
import type {AssetStatusRecord} from '@/api-types/assets'
import {SEVERITY_LEVEL_ID, WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import {localizeOdometer, readHours, readMiles, type Readings, writeReading} from '@/utils/readings'

import {
  EMPTY_ITEM,
  type FailedInspectionItem,
  isHardDown,
  type NewInspectionItem,
  toItems,
} from './failedItems'

export type InspectionForm = Readings & {
  items: FailedInspectionItem[]
  /** An item that the user is typing. It isn't in `items` yet. */
  newItem: NewInspectionItem
  /** Whether one work order is created for all failed items, instead of one for each item. */
  isCombined: boolean
  /** The id of the open work order that the inspection is tied to. If it is empty, new work orders are created. */
  tiedTo: string
}

type Meters = Pick<AssetStatusRecord, 'hours' | 'odometer'>

export const openForm = (failedTasks: FailedTask[], meters?: Meters): InspectionForm => ({
  items: toItems(failedTasks),
  newItem: EMPTY_ITEM,
  isCombined: true,
  tiedTo: '',
  hours: writeReading(meters?.hours),
  odometer: writeReading(localizeOdometer(meters?.odometer)),
  updatesHours: false,
  updatesOdometer: false,
})

/** Changes the failed items of the form. Without failed items, there is nothing to tie to a work order. */
export const withItems = (form: InspectionForm, items: FailedInspectionItem[]): InspectionForm => ({
  ...form,
  items,
  tiedTo: items.length > 0 ? form.tiedTo : '',
})

/** Returns the description of the one work order that is created for all failed items. */
export const describeItems = (items: FailedInspectionItem[], inspectionId: number) =>
  `${items.length} Failed inspection items | \nINSP-${inspectionId}`

export function getQuestion({items, isCombined, tiedTo}: InspectionForm) {
  if (items.length === 0) return 'Are you sure you want to pass the inspection?'
  const count = isCombined ? 1 : items.length
  const workOrders = `${count} work order${count > 1 ? 's' : ''}`
  return `Are you sure you want to fail the inspection and ${tiedTo ? '"tie"' : 'create'} ${workOrders}?`
}

function getOutcome({items, isCombined}: InspectionForm, inspectionId: number) {
  if (items.length === 0) return {passed: 'true'}
  if (!isCombined) {
    return {
      failing_items: items.map(({description, severity_level_id}) => ({description, severity_level_id})),
    }
  }
  return {
    failing_items: [
      {
        description: describeItems(items, inspectionId),
        severity_level_id: items.some(isHardDown) ? SEVERITY_LEVEL_ID.hardDown : SEVERITY_LEVEL_ID.softDown,
        notes: [items.map(({description}) => `${description}\n`).join('')],
      },
    ],
  }
}

/**
 * Returns the changes that close the inspection. `closing_args` tells the server which work orders to create or to tie.
 */
export function toChanges(form: InspectionForm, inspectionId: number) {
  const hours = readHours(form.hours)
  const miles = readMiles(form.odometer)
  return {
    work_order_status_id: WORK_ORDER_STATUS_ID.closed,
    hours_at_service: hours,
    mileage_at_service: miles,
    closing_args: {
      ...(form.updatesHours && {asset_hours: hours}),
      ...(form.updatesOdometer && {asset_odometer: miles}),
      ...getOutcome(form, inspectionId),
      ...(form.tiedTo && {assign_to_work_order_id: Number(form.tiedTo)}),
    },
  }
}
