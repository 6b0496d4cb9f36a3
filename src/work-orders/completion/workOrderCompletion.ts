import {hasDVIROriginator} from '@/api/rules/workOrderRules'
import type {AssetStatusRecord} from '@/api-types/assets'
import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import type {BillingType, WorkOrder} from '@/api-types/workOrders'
import {
  areComplete,
  localizeOdometer,
  readHours,
  readMiles,
  type Readings,
  writeReading,
} from '@/utils/readings'

/** What the user enters to complete a work order. */
export type WorkOrderCompletion = Readings & {
  /** The new billing type, if the user has chosen one. */
  billingType?: BillingType
  dateCompleted: Date
  /** The first note, if the work order has none yet. */
  newNote: string
  /** Whether the defects in a driver's report are corrected. It is undefined until the mechanic has answered. */
  defectsCorrected?: boolean
  mechanicSignature: string
  signedOn?: string
}

type Meters = Pick<AssetStatusRecord, 'hours' | 'odometer'>

/**
 * Writes the value of a meter, for the field and its label. The text is empty if the meter has no value, or 0. The server
 * may send the value as a text.
 */
export const writeMeter = (value?: number | string | null) =>
  Number(value) ? writeReading(Number(value).toFixed(2)) : ''

export const openCompletion = (now: Date, meters?: Meters): WorkOrderCompletion => ({
  dateCompleted: now,
  hours: writeMeter(meters?.hours),
  odometer: writeMeter(localizeOdometer(meters?.odometer)),
  updatesHours: false,
  updatesOdometer: false,
  newNote: '',
  mechanicSignature: '',
})

const isBlank = (text: string) => text.trim() === ''

export function canComplete(form: WorkOrderCompletion, workOrder: WorkOrder) {
  const hasNote = workOrder.notes.length > 0 || !isBlank(form.newNote)
  if (!areComplete(form) || !hasNote) return false
  return hasDVIROriginator(workOrder)
    ? form.defectsCorrected !== undefined && !isBlank(form.mechanicSignature)
    : Boolean(form.billingType ?? workOrder.billing_type_id)
}

type Billed = Pick<WorkOrder, 'billing_type'>

export const hasBillingTypeChanged = ({billing_type}: Billed, billingType?: BillingType) =>
  Boolean(billingType?.billing_type_id) && billingType?.billing_type_id !== billing_type?.billing_type_id

/**
 * Returns the changes that close the work order. `closing_args` also holds the changes for the asset
 * and for the driver's report.
 */
export function toWorkOrderChanges(form: WorkOrderCompletion, workOrder: WorkOrder) {
  const hours = readHours(form.hours)
  const miles = readMiles(form.odometer)
  const closingArgs = {
    ...(form.updatesHours && {asset_hours: hours}),
    ...(form.updatesOdometer && {asset_odometer: miles}),
    ...(hasDVIROriginator(workOrder) && {
      signed_by: form.mechanicSignature,
      signed_on: form.signedOn,
      resolution: form.defectsCorrected ? 'RESOLVED' : 'UNRESOLVED',
    }),
  }
  return {
    ...(hasBillingTypeChanged(workOrder, form.billingType) && {billing_type_id: form.billingType?.id}),
    date_completed: form.dateCompleted.toISOString(),
    ...(hours !== null && {hours_at_service: hours}),
    ...(miles !== null && {mileage_at_service: miles}),
    work_order_status_id: WORK_ORDER_STATUS_ID.closed,
    ...(Object.keys(closingArgs).length > 0 && {closing_args: closingArgs}),
  }
}
