import {sortByName} from '@/api/queries/useQueryFor'
import type {AssetPurchaseHistory, AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import type {OrganizationRecord} from '@/api-types/people'
import {type AssetField, type AssetFormValues, getChangedFields, readVin} from '@/assets/form/assetForm'
import {readPrice, writePrice} from '@/assets/form/price'
import {localizeOdometer, readHours, readMiles, writeReading} from '@/utils/readings'
import {toDate} from '@/utils/toDate'

/** All that the servers know of an asset, as far as a form shows it. */
export type AssetFile = {
  asset: AssetRecord
  status?: AssetStatusRecord
  purchase?: Partial<AssetPurchaseHistory>
  /** The groups that the user can see. */
  organizations?: OrganizationRecord[]
}

// A record that isn't there may come as one whose fields are all null: only an id tells that it is.

export function openPrimaryDetails({asset}: AssetFile): AssetFormValues {
  const {make, equipment_model: model, category, equipment_class} = asset
  return {
    assetMake: make?.equipment_make_id
      ? {equipment_make_id: make.equipment_make_id, name: make.name}
      : undefined,
    assetModel: model?.equipment_model_id
      ? {equipment_model_id: model.equipment_model_id, name: model.name}
      : undefined,
    // Servers repeat the name of a catalogue model here.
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
}: AssetFile): AssetFormValues {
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

/** They run on while the form is open: that is nobody's change. */
const METERS: AssetField[] = ['assetHours', 'assetOdometer']

type Groups = AssetFormValues['assetGroup']

/** What the user has added and removed, done to the groups of now. */
function regroup(form: Groups = [], opened: Groups = [], latest: Groups = []) {
  const lacks = (groups: NonNullable<Groups>) => (group: NonNullable<Groups>[number]) =>
    !groups.some(({organization_id}) => organization_id === group.organization_id)
  const removed = opened.filter(lacks(form))
  return sortByName([...latest.filter(lacks(removed)), ...form.filter(lacks(opened)).filter(lacks(latest))])
}

/** A model of one make says nothing beside another make: whoever changes one of these decides on all. */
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

/** An entry as the form will show it once it is saved. */
function tidy(field: AssetField, value: AssetFormValues[AssetField]) {
  if (typeof value !== 'string') return value
  return WRITTEN_AGAIN[field]?.(value) ?? value.trim()
}

/**
 * The user's changes upon what the servers hold by now. `overtaken` are the fields that somebody else has given another
 * value meanwhile.
 */
export function rebase(form: AssetFormValues, opened: AssetFormValues, latest: AssetFormValues) {
  const own = getOwnFields(form, opened)
  const changes = Object.fromEntries(own.map(field => [field, tidy(field, form[field])])) as AssetFormValues
  if (own.includes('assetGroup'))
    changes.assetGroup = regroup(form.assetGroup, opened.assetGroup, latest.assetGroup)

  const rebased: AssetFormValues = {...latest, ...changes}
  const [theirs, open] = [getChangedFields(latest, opened), getChangedFields(rebased, latest)]
  const overtaken = own.filter(
    field =>
      field !== 'assetGroup' && !METERS.includes(field) && theirs.includes(field) && open.includes(field),
  )
  return {form: rebased, overtaken}
}
