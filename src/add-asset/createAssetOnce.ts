import {ASSET_SEARCH_QUERY_LIMIT, createAsset, getUserAssets, isCustomNameTaken} from '@/api/queries/assets'
import {withFields} from '@/api/queries/useQueryFor'
import {ApiError, isRefusal} from '@/api/request/ApiError'
import type {Id} from '@/api/request/resource'
import {sendOnce} from '@/api/request/sendOnce'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {AssetRecord} from '@/api-types/assets'
import {toAssetBody} from '@/assets/edit/saveSteps'
import type {AssetField, AssetFormValues} from '@/assets/form/assetForm'
import {notNull} from '@/utils/texts'

export const NAME_TAKEN = 'Name is already taken.'

/** Returns the body of the request that creates an asset. Empty fields are left out. */
export function toCreateBody(form: AssetFormValues) {
  const body = {
    ...toAssetBody(form, Object.keys(form) as AssetField[]),
    branch_id: form.assetBranch?.branch_id,
  }
  return Object.fromEntries(Object.entries(body).filter(([, value]) => value === 0 || notNull(value)))
}

const TELLING = ['custom_name', 'vin', 'serial_number', 'name', 'description'] as const

const simplify = (text: unknown) =>
  String(text ?? '')
    .trim()
    .toLowerCase()

/** Whether this is the asset that was sent. The name isn't enough: a colleague may have just used it, too. */
const isSame = (asset: AssetRecord, body: Record<string, unknown>) =>
  TELLING.every(field => simplify(asset[field]) === simplify(body[field]))

/** Looks for the asset that an earlier request may have created. Its name was free before that request. */
async function findCreated(userId: Id | undefined, form: AssetFormValues) {
  const body = toCreateBody(form)
  const name = String(body.custom_name)
  try {
    if (!(await isCustomNameTaken(name))) return undefined
    for (let page = 1; ; page++) {
      const search = {value: name.toLowerCase(), field: 'custom_name', page, size: ASSET_SEARCH_QUERY_LIMIT}
      const {data} = await getUserAssets(userId, search, withFields(XFieldsMasks.assets.picker))
      const found = data.find(asset => isSame(asset, body))
      if (found || data.length < ASSET_SEARCH_QUERY_LIMIT) return found
    }
  } catch (error) {
    // Some users may add assets but not search for them. They must be able to try again.
    if (!isRefusal(error)) throw error
  }
}

export type AssetCreation = ReturnType<typeof createAssetOnce>

/** Makes the functions that create one asset, and never two: the user may try often, and answers may get lost. */
export function createAssetOnce() {
  const send = sendOnce<AssetFormValues, AssetRecord>()
  let checked: {name: string; isFree: boolean} | undefined
  /** The last form that was sent, if the server may have created the asset from it. */
  let sent: AssetFormValues | undefined

  /** Whether no other asset has this name. True if the server can't tell, because it checks the name again later. */
  async function isNameFree(name: string) {
    // The name may be taken by the new asset itself, if an earlier attempt has created it.
    if (name === sent?.assetCustomName?.trim()) return true
    if (name === checked?.name) return checked.isFree
    try {
      checked = {name, isFree: !(await isCustomNameTaken(name))}
      return checked.isFree
    } catch (error) {
      if (!(error instanceof ApiError)) throw error
      return true
    }
  }

  async function sendForm(userId: Id | undefined, form: AssetFormValues) {
    sent = form
    try {
      return await createAsset(userId, toCreateBody(form))
    } catch (error) {
      if (isRefusal(error)) sent = checked = undefined
      throw error
    }
  }

  /** Creates the asset. `held` is the form that the server has received: perhaps that of an earlier attempt. */
  async function create(userId: Id | undefined, form: AssetFormValues) {
    let held = form
    const {result: asset} = await send(form, {
      async check() {
        if (!(await isNameFree(form.assetCustomName!.trim()))) throw new ApiError(NAME_TAKEN, 409, NAME_TAKEN)
      },
      send: () => sendForm(userId, form),
      async find(candidate) {
        const found = await findCreated(userId, candidate)
        if (found) held = candidate
        return found
      },
    })
    return {asset, held}
  }
  return {isNameFree, create}
}
