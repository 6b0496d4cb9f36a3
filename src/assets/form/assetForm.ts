import type {
  DotNumber,
  EquipmentCategory,
  EquipmentClass,
  EquipmentMake,
  EquipmentModel,
  TrackerRecord,
} from '@/api-types/assets'
import {ASSET_TYPE_ID} from '@/api-types/ids'
import type {BranchRecord, OrganizationRecord} from '@/api-types/people'
import {toCompanyDay} from '@/utils/companyClock'
import {formatDate} from '@/utils/LocaleSettings'
import {describeUnreadable, isEmpty, readHours} from '@/work-orders/completion/readings'

import {isValidVin} from './isValidVin'

/** An asset while it is described. Numbers are texts, as they are typed. */
export type AssetFormValues = {
  assetTypeId?: ASSET_TYPE_ID

  assetMake?: Pick<EquipmentMake, 'equipment_make_id' | 'name'>
  /** Of the catalogue, or the user's own. Never both, and none without a make. */
  assetModel?: Pick<EquipmentModel, 'equipment_model_id' | 'name'>
  assetCustomModel?: string
  assetCategory?: Pick<EquipmentCategory, 'category_id' | 'name'>
  /** None without a category. */
  assetClass?: Pick<EquipmentClass, 'equipment_class_id' | 'name'>

  assetCustomName?: string
  assetBranch?: Pick<BranchRecord, 'branch_id' | 'name'>
  assetName?: string
  assetDescription?: string
  assetYear?: string
  assetPurchaseDate?: Date
  assetPurchasePrice?: string
  assetHours?: string
  assetSerial?: string
  assetVin?: string
  /** In the unit of the user's company. */
  assetOdometer?: string
  assetDotNumber?: Pick<DotNumber, 'dot_number_id' | 'dot_number'>
  assetDriverName?: string
  assetTracker?: TrackerRecord
  assetPlacedInServiceDate?: Date
  assetGroup?: Pick<OrganizationRecord, 'organization_id' | 'name'>[]
}

export type AssetField = keyof AssetFormValues

export const LABELS: Record<AssetField, string> = {
  assetTypeId: 'Asset Type',
  assetMake: 'Make',
  assetModel: 'Model',
  assetCustomModel: 'Model',
  assetCategory: 'Category',
  assetClass: 'Class',
  assetCustomName: 'Asset name',
  assetBranch: 'Branch',
  assetName: 'What Are You Listing',
  assetDescription: 'Configuration/Options',
  assetYear: 'Year',
  assetPurchaseDate: 'Purchase Date',
  assetPurchasePrice: 'Purchase Price ($)',
  assetHours: 'Hours',
  assetSerial: 'Serial Number',
  assetVin: 'VIN',
  assetOdometer: 'Odometer',
  assetDotNumber: 'DOT Number',
  assetDriverName: 'Driver Name',
  assetTracker: 'Tracker',
  assetPlacedInServiceDate: 'Placed In Service Date',
  assetGroup: 'Groups',
}

/** What a field shows of its value. */
export function describeValue(value: AssetFormValues[AssetField]) {
  if (value instanceof Date) return formatDate(value)
  if (typeof value !== 'object') return String(value ?? '')
  const record = value as {name?: string; device_serial?: string; dot_number?: number}
  return String(record.name ?? record.device_serial ?? record.dot_number ?? '')
}

export type FormProps = {
  form: AssetFormValues
  change: (changes: Partial<AssetFormValues>) => void
}

export type FormProblems = {[Field in AssetField]?: string}

export const isVehicle = ({assetTypeId}: AssetFormValues) => assetTypeId === ASSET_TYPE_ID.vehicle

const NUMBERS: AssetField[] = ['assetHours', 'assetOdometer', 'assetPurchasePrice']

/** What the services keep of a value. They tell more or less of the same record, and list several in their own order. */
function keptOf(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(keptOf).sort()
  if (value instanceof Date) return toCompanyDay(value)
  if (typeof value === 'string') return value.trim()
  if (typeof value !== 'object' || value === null) return value
  return Object.entries(value).find(([key]) => key.endsWith('_id'))?.[1]
}

function readField(form: AssetFormValues, field: AssetField) {
  const value = form[field]
  const number = NUMBERS.includes(field) ? readHours(String(value ?? '')) : null
  return JSON.stringify(number ?? keptOf(value))
}

/** The fields that mean something else, not those that are only written in another way. */
export const getChangedFields = (form: AssetFormValues, opened: AssetFormValues) =>
  (Object.keys({...opened, ...form}) as AssetField[]).filter(
    field => readField(form, field) !== readField(opened, field),
  )

const A_YEAR = /^\d{4}$/

const CHECKS: {[Field in AssetField]?: (value: any) => string | undefined | false} = {
  assetCustomName: (name: string) => isEmpty(name) && 'Name is required.',
  assetVin: (vin: string) => !isEmpty(vin) && !isValidVin(vin.trim()) && 'VIN is not valid.',
  assetYear: (year: string) => !isEmpty(year) && !A_YEAR.test(year.trim()) && 'Enter a year, such as 2019',
  // A meter always shows something.
  assetHours: (hours: string) => (isEmpty(hours) ? 'Enter what the meter shows' : describeUnreadable(hours)),
  assetOdometer: (distance: string) =>
    isEmpty(distance) ? 'Enter what the meter shows' : describeUnreadable(distance),
  assetPurchasePrice: describeUnreadable,
}

/** What must be put right before the changes can be saved. What was there before is none of the user's doing. */
export function findProblems(form: AssetFormValues, opened: AssetFormValues = {}): FormProblems {
  const problems = getChangedFields(form, opened).map(field => [field, CHECKS[field]?.(form[field] ?? '')])
  return Object.fromEntries(problems.filter(([, problem]) => problem))
}
