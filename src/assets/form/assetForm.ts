import {isType} from '@/api/rules/assetTypes'
import type {
  DotNumber,
  EquipmentCategory,
  EquipmentClass,
  EquipmentMake,
  EquipmentModel,
  TrackerRecord,
} from '@/api-types/assets'
import type {ASSET_TYPE_ID} from '@/api-types/ids'
import type {BranchRecord, OrganizationRecord} from '@/api-types/people'
import type {AssetPhoto} from '@/uploads/uploadAssetPhoto'
import {toCompanyDay} from '@/utils/companyClock'
import {formatDate} from '@/utils/LocaleSettings'
import {formatCurrency} from '@/utils/money'
import {describeUnreadable, isEmpty, readHours} from '@/utils/readings'

import {describeUnreadablePrice, readPrice} from './price'

/** What the user enters about an asset. Numbers are texts, just as they are typed. */
export type AssetFormValues = {
  assetTypeId?: ASSET_TYPE_ID
  assetImage?: AssetPhoto

  assetMake?: Pick<EquipmentMake, 'equipment_make_id' | 'name'>
  /** The model from the catalogue, if the user hasn't entered an `assetCustomModel`. Needs a make. */
  assetModel?: Pick<EquipmentModel, 'equipment_model_id' | 'name'>
  assetCustomModel?: string
  assetCategory?: Pick<EquipmentCategory, 'category_id' | 'name'>
  /** Set only together with a category. */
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
  assetImage: 'Photo',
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

const DAY: Intl.DateTimeFormatOptions = {day: '2-digit', month: '2-digit', year: 'numeric'}

/** Returns a field's value as a text, or undefined if nothing was entered. */
export function getDisplayValue(form: AssetFormValues, field: AssetField): string | undefined {
  const value = form[field]
  if (field === 'assetPurchasePrice') {
    const price = readPrice(form.assetPurchasePrice ?? '')
    return price ? formatCurrency(price) : undefined
  }
  if (value instanceof Date) return formatDate(value, DAY)
  if (Array.isArray(value)) return value.map(({name}) => name).join(', ')
  if (typeof value !== 'object') return value === undefined ? undefined : String(value)
  const record = value as {name?: string; device_serial?: string; dot_number?: number}
  return String(record.name ?? record.device_serial ?? record.dot_number ?? '')
}

export type FormProps = {
  form: AssetFormValues
  change: (changes: Partial<AssetFormValues>) => void
}

export type FormProblems = {[Field in AssetField]?: string}

export const isVehicle = ({assetTypeId}: AssetFormValues) => isType('vehicle', {asset_type_id: assetTypeId})

const NUMBERS: {[Field in AssetField]?: (entry: string) => number | null} = {
  assetHours: readHours,
  assetOdometer: readHours,
  assetPurchasePrice: readPrice,
}

/** Reduces a value to what the services store, so that two values can be compared. Of a record, only the id counts. */
function keptOf(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(keptOf).sort()
  if (value instanceof Date) return toCompanyDay(value)
  if (typeof value === 'string') return value.trim()
  if (typeof value !== 'object' || value === null) return value
  return Object.entries(value).find(([key]) => key.endsWith('_id'))?.[1]
}

function readField(form: AssetFormValues, field: AssetField) {
  const value = form[field]
  return JSON.stringify(NUMBERS[field]?.(String(value ?? '')) ?? keptOf(value))
}

/** Returns the fields whose meaning has changed. A number that is only written in another way doesn't count. */
export const getChangedFields = (form: AssetFormValues, opened: AssetFormValues) =>
  (Object.keys({...opened, ...form}) as AssetField[]).filter(
    field => readField(form, field) !== readField(opened, field),
  )

const VEHICLE_FIELDS: AssetField[] = ['assetVin', 'assetOdometer', 'assetDotNumber', 'assetDriverName']
const OTHER_FIELDS: AssetField[] = ['assetSerial']

function isBlank(form: AssetFormValues, field: AssetField) {
  const value = form[field]
  // Machines are never free: a price of 0 means that the price is unknown.
  if (field === 'assetPurchasePrice' && readPrice(form.assetPurchasePrice ?? '') === 0) return true
  if (typeof value === 'string') return isEmpty(value)
  return Array.isArray(value) ? value.length === 0 : value === undefined
}

/** Returns the filled fields of a new asset, without those that its type doesn't have: the type may have changed. */
export function getFilled(form: AssetFormValues): AssetFormValues {
  const hidden = isVehicle(form) ? OTHER_FIELDS : VEHICLE_FIELDS
  const fields = (Object.keys(form) as AssetField[]).filter(
    field => !hidden.includes(field) && !isBlank(form, field),
  )
  return Object.fromEntries(fields.map(field => [field, form[field]]))
}

const A_YEAR = /^\d{4}$/
/** The form of a VIN. Its check digit isn't tested, because only American VINs have one. */
const A_VIN = /^[A-HJ-NPR-Z\d]{17}$/

/** Returns a VIN without spaces and in capitals. Papers print it in groups, and phones type small letters. */
export const readVin = (entry: string) => entry.replace(/\s/g, '').toUpperCase()

const CHECKS: {[Field in AssetField]?: (value: any) => string | undefined | false} = {
  assetCustomName: (name: string) => isEmpty(name) && 'Name is required.',
  assetVin: (vin: string) => !isEmpty(vin) && !A_VIN.test(readVin(vin)) && 'VIN is not valid.',
  assetYear: (year: string) => !isEmpty(year) && !A_YEAR.test(year.trim()) && 'Enter a year, such as 2019',
  // Required, because a meter always shows a number.
  assetHours: (hours: string) => (isEmpty(hours) ? 'Enter what the meter shows' : describeUnreadable(hours)),
  assetOdometer: (distance: string) =>
    isEmpty(distance) ? 'Enter what the meter shows' : describeUnreadable(distance),
  assetPurchasePrice: describeUnreadablePrice,
}

/** Returns what the user must correct before saving. Checks only what the user has changed. */
export function findProblems(form: AssetFormValues, opened: AssetFormValues = {}): FormProblems {
  const problems = getChangedFields(form, opened).map(field => [field, CHECKS[field]?.(form[field] ?? '')])
  return Object.fromEntries(problems.filter(([, problem]) => problem))
}

/** Returns what the user must correct before a new asset is saved. Only its name is required. */
export const findNewProblems = (form: AssetFormValues) =>
  findProblems({assetCustomName: '', ...getFilled(form)})

/** Returns a message with the names of the wrong fields, because these may be out of view. */
export function nameWrongFields(problems: FormProblems) {
  const wrong = (Object.keys(problems) as AssetField[]).map(field => LABELS[field])
  return wrong.length > 0 ? `Please check: ${wrong.join(', ')}` : undefined
}
