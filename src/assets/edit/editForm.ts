import type {AssetPurchaseHistory, AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import type {OrganizationRecord} from '@/api-types/people'
import {type AssetField, type AssetFormValues, getChangedFields, readVin} from '@/assets/form/assetForm'
import {readPrice, writePrice} from '@/assets/form/price'
import {localizeOdometer, readHours, readMiles, writeReading} from '@/utils/readings'
import {toDate} from '@/utils/toDate'

/** What the servers know of an asset, as far as the forms show it. */
export type AssetData = {
  asset: AssetRecord
  status?: AssetStatusRecord
  purchase?: Partial<AssetPurchaseHistory>
  /** The groups that the user can see. */
  organizations?: OrganizationRecord[]
}

// The server may send a missing record as an object without an id. So check the id first.

export function openPrimaryDetails({asset}: AssetData): AssetFormValues {
  const {make, equipment_model: model, category, equipment_class} = asset
  return {
    assetMake: make?.equipment_make_id
      ? {equipment_make_id: make.equipment_make_id, name: make.name}
      : undefined,
    assetModel: model?.equipment_model_id
      ? {equipment_model_id: model.equipment_model_id, name: model.name}
      : undefined,
    // If the model is from the catalogue, `asset.model` only repeats its name.
    assetCustomModel: model?.equipment_model_id ? undefined : (asset.model ?? undefined),
    assetCategory: category?.category_id
      ? {category_id: category.category_id, name: category.name}
      : undefined,
    assetClass: equipment_class?.equipment_class_id
      ? {equipment_class_id: equipment_class.equipment_class_id, name: equipment_class.name}
      : undefined,
  }
}

export function openAdditionalDetails({
  asset,
  status,
  purchase,
  organizations = [],
}: AssetData): AssetFormValues {
  const {inventory_branch: branch, dot_number: dot, tracker} = asset
  const groupIds = asset.organizations_assets?.map(({organization_id}) => organization_id)
  return {
    assetTypeId: asset.asset_type_id,
    assetCustomName: asset.custom_name ?? '',
    assetBranch: branch?.branch_id ? {branch_id: branch.branch_id, name: branch.name} : undefined,
    assetName: asset.name ?? '',
    assetDescription: asset.description ?? '',
    assetYear: String(asset.year ?? ''),
    assetPurchaseDate: toDate(purchase?.invoice_purchase_date),
    assetPurchasePrice: writePrice(purchase?.oec),
    assetHours: writeReading(status?.hours),
    assetSerial: asset.serial_number ?? '',
    assetVin: asset.vin ?? '',
    assetOdometer: writeReading(localizeOdometer(status?.odometer)),
    assetDotNumber: dot?.dot_number_id
      ? {dot_number_id: dot.dot_number_id, dot_number: dot.dot_number}
      : undefined,
    assetDriverName: asset.driver_name ?? '',
    assetTracker: tracker?.tracker_id
      ? {
          tracker_id: tracker.tracker_id,
          device_serial: tracker.device_serial,
          tracker_type: tracker.tracker_type,
        }
      : undefined,
    assetPlacedInServiceDate: toDate(asset.placed_in_service),
    assetGroup: organizations
      .filter(({organization_id}) => groupIds?.includes(organization_id))
      .map(({organization_id, name}) => ({organization_id, name})),
  }
}

/** Meters run on while the form is open. That doesn't count as a colleague's change. */
const METERS: AssetField[] = ['assetHours', 'assetOdometer']

/** Fields that belong together, like a model and its make. If the user changes one, all come from the user's form. */
const CHOSEN_TOGETHER: AssetField[][] = [
  ['assetMake', 'assetModel', 'assetCustomModel'],
  ['assetCategory', 'assetClass'],
]

const getOwnFields = (form: AssetFormValues, opened: AssetFormValues) => {
  const changed = getChangedFields(form, opened)
  const together = CHOSEN_TOGETHER.filter(fields => fields.some(field => changed.includes(field))).flat()
  return [...new Set([...changed, ...together])]
}

const WRITTEN_AGAIN: {[Field in AssetField]?: (entry: string) => string} = {
  assetHours: entry => writeReading(readHours(entry)),
  assetVin: readVin,
  assetPurchasePrice: entry => writePrice(readPrice(entry)),
  assetOdometer: entry => writeReading(localizeOdometer(readMiles(entry))),
}

/** Returns a value as the form will show it after saving. */
function tidy(field: AssetField, value: AssetFormValues[AssetField]) {
  if (typeof value !== 'string') return value
  return WRITTEN_AGAIN[field]?.(value) ?? value.trim()
}

/**
 * Puts the user's changes into the latest values from the servers. `conflicts` lists the fields that the user has
 * changed, but that somebody else has meanwhile changed to another value.
 */
export function mergeChanges(form: AssetFormValues, opened: AssetFormValues, latest: AssetFormValues) {
  const own = getOwnFields(form, opened)
  const changes = Object.fromEntries(own.map(field => [field, tidy(field, form[field])])) as AssetFormValues
  const merged: AssetFormValues = {...latest, ...changes}
  const [theirs, open] = [getChangedFields(latest, opened), getChangedFields(merged, latest)]
  const conflicts = own.filter(
    field => !METERS.includes(field) && theirs.includes(field) && open.includes(field),
  )
  return {form: merged, conflicts}
}
