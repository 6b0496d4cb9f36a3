import {ASSET_SEARCH_QUERY_LIMIT, createAsset, getUserAssets, isCustomNameTaken} from '@/api/queries/assets'
import {withFields} from '@/api/queries/useQueryFor'
import {ApiError} from '@/api/request/fetchAndValidate'
import {isRefusal} from '@/api/request/isRefusal'
import type {Id} from '@/api/request/resource'
import {sendOnce} from '@/api/request/sendOnce'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {AssetRecord} from '@/api-types/assets'
import {toAssetBody} from '@/assets/edit/saveSteps'
import type {AssetField, AssetFormValues} from '@/assets/form/assetForm'
import {notNull} from '@/utils/texts'

export const NAME_TAKEN = 'Name is already taken.'

/** A new asset as the server takes it: only what is known of it. */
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

/** A colleague's machine may have got the same name in the same minute. */
const isSame = (asset: AssetRecord, body: Record<string, unknown>) =>
  TELLING.every(field => simplify(asset[field]) === simplify(body[field]))

/** The asset that such a request has created. Its name was free before. */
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
    // Whoever may add assets but not search them must be able to try again.
    if (!isRefusal(error)) throw error
  }
}

export type AssetCreation = ReturnType<typeof createAssetOnce>

/** Creates the one asset of a wizard, however often the user tries and whatever becomes of the answers. */
export function createAssetOnce() {
  const send = sendOnce<AssetFormValues, AssetRecord>()
  let checked: {name: string; isFree: boolean} | undefined
  /** What the server may have got. */
  let sent: AssetFormValues | undefined

  /** Whether nobody else has a machine of this name. Where the server can't tell, it judges when it gets the asset. */
  async function isNameFree(name: string) {
    // The name may be taken by this very asset.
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

  /** Resolves to the asset, and to the form as the server has got it: an earlier try may have come through. */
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
