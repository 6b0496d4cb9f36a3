import {createBranchAssignment, replaceAssetOrganizations, updateAsset} from '@/api/queries/assets'
import {
  ASSET_PURCHASE_HISTORY_POST_TYPE,
  createAssetPurchaseHistory,
  updateAssetPurchaseHistory,
} from '@/api/queries/purchaseHistory'
import {refusalOf} from '@/api/request/ApiError'
import {sendOrFind} from '@/api/request/sendOnce'
import {BRANCH_ASSET_ASSIGNMENT_TYPE_ID} from '@/api-types/ids'
import {type AssetField, type AssetFormValues, getChangedFields, readVin} from '@/assets/form/assetForm'
import {readPrice} from '@/assets/form/price'
import {logError} from '@/platform/logError'
import {readHours, readMiles} from '@/utils/readings'

import type {AssetData} from './editForm'

type Fields<Body> = {[Field in AssetField]?: (form: AssetFormValues) => Body}

/** Always sends both fields, because a machine has only one model: an old name must not stay beside a new model. */
const toModel = ({assetModel, assetCustomModel}: AssetFormValues) => ({
  equipment_model_id: assetModel?.equipment_model_id ?? null,
  model: assetCustomModel ?? null,
})

/** How each field of the form is sent in the asset's record. null clears a field. */
const ASSET_FIELDS: Fields<object> = {
  assetTypeId: ({assetTypeId}) => ({asset_type_id: assetTypeId}),
  assetImage: ({assetImage}) => ({photo_id: assetImage?.photo_id ?? null}),
  assetCustomName: ({assetCustomName}) => ({custom_name: assetCustomName?.trim()}),
  assetDescription: ({assetDescription = ''}) => ({description: assetDescription}),
  assetName: ({assetName = ''}) => ({name: assetName}),
  assetPlacedInServiceDate: ({assetPlacedInServiceDate: date}) => ({
    placed_in_service: date?.toISOString() ?? null,
  }),
  assetTracker: ({assetTracker}) => ({tracker_id: assetTracker?.tracker_id ?? null}),
  assetSerial: ({assetSerial = ''}) => ({serial_number: assetSerial}),
  assetDriverName: ({assetDriverName = ''}) => ({driver_name: assetDriverName}),
  assetVin: ({assetVin = ''}) => ({vin: readVin(assetVin)}),
  assetDotNumber: ({assetDotNumber}) => ({dot_number_id: assetDotNumber?.dot_number_id ?? null}),
  assetOdometer: ({assetOdometer = ''}) => ({odometer: readMiles(assetOdometer)}),
  assetYear: ({assetYear}) => ({year: Number(assetYear) || null}),
  assetHours: ({assetHours = ''}) => ({hours: readHours(assetHours)}),

  assetClass: ({assetClass}) => ({equipment_class_id: assetClass?.equipment_class_id ?? null}),
  assetMake: ({assetMake}) => ({equipment_make_id: assetMake?.equipment_make_id ?? null}),
  assetModel: toModel,
  assetCustomModel: toModel,
  assetCategory: ({assetCategory}) => ({category_id: assetCategory?.category_id ?? null}),
}

const PURCHASE_FIELDS: Fields<object> = {
  assetPurchaseDate: ({assetPurchaseDate: date}) => ({invoice_purchase_date: date?.toISOString() ?? null}),
  assetPurchasePrice: ({assetPurchasePrice = ''}) => ({oec: readPrice(assetPurchasePrice)}),
}

const bodyOf = (fields: Fields<object>, {form, changed}: Pick<Changes, 'form' | 'changed'>) =>
  Object.assign({}, ...changed.map(field => fields[field]?.(form))) as Record<string, unknown>

/** Returns these fields as the asset's record has them. Branch, groups and price are not in it, but elsewhere. */
export const toAssetBody = (form: AssetFormValues, fields: AssetField[]) =>
  bodyOf(ASSET_FIELDS, {form, changed: fields})

type Changes = {
  form: AssetFormValues
  /** The fields whose values differ from those on the servers. */
  changed: AssetField[]
  data: AssetData
}

type Step = {
  fields: AssetField[]
  /** This step is skipped if the asset's record could not be saved. */
  isAfterAsset?: boolean
  failure: (data: AssetData) => string
  send: (changes: Changes) => Promise<unknown>
}

/** One step for each place where the servers keep a part of an asset: its record, branch, groups and price. */
const STEPS: Step[] = [
  {
    fields: Object.keys(ASSET_FIELDS) as AssetField[],
    failure: () => 'Error updating Asset',
    send: changes =>
      updateAsset({assetId: changes.data.asset.asset_id, payload: bodyOf(ASSET_FIELDS, changes)}),
  },
  {
    fields: ['assetBranch'],
    failure: () => "Error updating asset's branch assignment",
    send: ({form, data}) =>
      createBranchAssignment({
        assetId: data.asset.asset_id,
        payload: {
          branch_id: form.assetBranch?.branch_id,
          assignment_type_id: BRANCH_ASSET_ASSIGNMENT_TYPE_ID.inventory,
        },
      }),
  },
  {
    fields: ['assetGroup'],
    isAfterAsset: true,
    failure: () => 'Error updating asset organizations',
    send({form, data: {asset, organizations = []}}) {
      const seen = new Set(organizations.map(({organization_id}) => organization_id))
      const idsOf = (groups: {organization_id: number}[] = []) =>
        groups.map(({organization_id}) => organization_id)
      // Groups that this user can't see are sent along. Otherwise the asset would leave them.
      const others = idsOf(asset.organizations_assets).filter(id => !seen.has(id))
      const organization_ids = [...others, ...idsOf(form.assetGroup)]
      return replaceAssetOrganizations({assetId: asset.asset_id, body: {organization_ids}})
    },
  },
  {
    fields: ['assetPurchaseDate', 'assetPurchasePrice'],
    isAfterAsset: true,
    failure: ({purchase}) =>
      `Failed to ${purchase?.purchase_history_id ? 'update' : 'add'} purchase price and date`,
    send(changes) {
      const {asset, purchase} = changes.data
      const {asset_id} = asset
      const payload = bodyOf(PURCHASE_FIELDS, changes)
      const id = purchase?.purchase_history_id
      return id
        ? updateAssetPurchaseHistory({assetId: asset_id, purchaseHistoryId: id, payload})
        : createAssetPurchaseHistory({
            postType: ASSET_PURCHASE_HISTORY_POST_TYPE.SINGULAR,
            payload: {asset_id, ...payload},
          })
    },
  },
]

type Failure = {text: string; error: unknown}

/** Logs a failure, and returns the text that tells the user about it. */
export function reportFailure({text, error}: Failure) {
  logError(text, {error})
  const reason = refusalOf(error)
  return reason ? `${text}: ${reason}` : `${text}.`
}

/**
 * Sends each part that has changed, one after the other. Never rejects: it returns which fields are saved and what has
 * failed. `loadCurrent` loads the latest values from the servers. If an answer gets lost, they show whether the part was
 * saved.
 */
export async function sendChanges(changes: Changes, loadCurrent: () => Promise<AssetFormValues>) {
  const saved: AssetField[] = []
  const failures: Failure[] = []
  const [assetStep] = STEPS
  let isAssetSaved = true

  for (const step of STEPS) {
    const own = changes.changed.filter(field => step.fields.includes(field))
    if (own.length === 0 || (step.isAfterAsset && !isAssetSaved)) continue
    const isHeld = async () => {
      const open = getChangedFields(changes.form, await loadCurrent())
      return own.some(field => open.includes(field)) ? undefined : true
    }
    try {
      await sendOrFind({send: () => step.send(changes).then(() => true), find: isHeld})
      saved.push(...own)
    } catch (error) {
      failures.push({text: step.failure(changes.data), error})
      if (step === assetStep) isAssetSaved = false
    }
  }
  return {saved, failures}
}
