import {ASSET_TYPE_ID, BRANCH_ASSET_ASSIGNMENT_TYPE_ID} from '@/api-types/ids'

import {isAssetSeenBy} from '../access'
import {applyInclude, parseFieldMask} from '../fieldMask'
import {answer, type Call, found, numbers, refuse, type Routes} from '../routes'
import {type Asset, newAsset} from '../seed/assets'
import {CATEGORIES, CLASSES, MAKES, MODELS} from '../seed/catalogue'
import {dotNumbersOf} from '../seed/companies'
import {
  findInterval,
  purchaseHistoryOf,
  trackerHealthOf,
  upcomingServices,
  warrantiesOf,
} from '../seed/service'
import {trackerOn} from '../seed/trackers'
import {timecardsBetween, tripsOn} from '../seed/trips'

const ON_RENT = 5
const CANCELLED = 8
const CLOSED = 3
const BY_SERVICE_INTERVAL = 3

const isSeenBy = ({data, user}: Call, asset: Asset) => isAssetSeenBy(data, user.company_id, asset)

export function assetOf(call: Call) {
  const asset = found(call.data.assets.get(Number(call.params.assetId)), 'Asset')
  if (!isSeenBy(call, asset)) refuse(403, 'This asset belongs to another company.')
  return asset
}

const statusOf = (call: Call) => call.data.statuses.get(assetOf(call).asset_id)!

function allSeenBy(call: Call) {
  const wanted = call.query.get('search')?.toLowerCase() ?? ''
  const [branchId] = numbers(call.query, 'branch_id')
  return [...call.data.assets.values()].filter(
    asset =>
      isSeenBy(call, asset) &&
      (!branchId || [asset.inventory_branch_id, asset.service_branch_id].includes(branchId)) &&
      [asset.custom_name, asset.description, asset.vin, asset.serial_number, asset.asset_id]
        .join('\n')
        .toLowerCase()
        .includes(wanted),
  )
}

function pageOf<Item>(items: Item[], query: URLSearchParams) {
  const [page, size] = [Number(query.get('page') ?? 1), Number(query.get('size') ?? items.length)]
  return items.slice((page - 1) * size, page * size)
}

const SEARCH_FIELDS: Record<string, (asset: Asset) => unknown> = {
  equipment_make: ({make}) => make?.name,
  equipment_model: ({equipment_model}) => equipment_model?.name,
  custom_model: ({model}) => model,
  vin: ({vin}) => vin,
  custom_name: ({custom_name}) => custom_name,
  serial_number: ({serial_number}) => serial_number,
  asset_id: ({asset_id}) => asset_id,
}

const byId = <Key extends string, Row extends {[Id in Key]: number}>(rows: Row[], key: Key, id: unknown) =>
  rows.find(row => row[key] === id) ?? null

const isNameTaken = ({data, user}: Call, name: unknown) =>
  [...data.assets.values()].some(
    ({company_id, custom_name}) => company_id === user.company_id && custom_name === name,
  )

function create(call: Call) {
  const {body, data, user, platform} = call
  const {hours, odometer, branch_id, photo_id, ...fields} = body
  if (!fields.custom_name) refuse(422, 'An asset needs a name.')
  if (isNameTaken(call, fields.custom_name)) refuse(409, 'Another asset has this name.')
  const home = data.branches.get(branch_id) ?? user.branch
  const asset = newAsset(data.newId('asset'), home)
  Object.assign(asset, fields, recordsOf(asset, fields), {photo: data.photos.get(photo_id) ?? null})
  asset.tracker = trackerOn(asset)
  const status = {asset_id: asset.asset_id, hours: Number(hours) || null, odometer: Number(odometer) || null}
  data.assets.set(asset.asset_id, asset)
  data.statuses.set(asset.asset_id, status)
  platform.topics.publish('asset-statuses', status)
  return answer(201, asset)
}

/** Returns the records that belong to the ids in a change, for example the make for `equipment_make_id`. */
function recordsOf(
  {company}: Asset,
  fields: Partial<Asset> & {category_id?: number; dot_number_id?: number},
) {
  const records: Partial<Asset> = {}
  if ('equipment_make_id' in fields) records.make = byId(MAKES, 'equipment_make_id', fields.equipment_make_id)
  if ('equipment_model_id' in fields) {
    records.equipment_model = byId(MODELS, 'equipment_model_id', fields.equipment_model_id)
    records.model = records.equipment_model?.name ?? fields.model
  }
  if ('category_id' in fields) records.category = byId(CATEGORIES, 'category_id', fields.category_id)
  if ('equipment_class_id' in fields)
    Object.assign(records, {
      equipment_class: byId(CLASSES, 'equipment_class_id', fields.equipment_class_id),
    })
  if ('dot_number_id' in fields)
    records.dot_number = byId(dotNumbersOf(company!), 'dot_number_id', fields.dot_number_id)
  return records
}

function update(call: Call) {
  const {body, data, platform} = call
  const asset = assetOf(call)
  const {hours, odometer, ...fields} = body
  Object.assign(asset, fields, recordsOf(asset, fields))
  const status = statusOf(call)
  if (hours != null) status.hours = Number(hours)
  if (odometer != null) status.odometer = Number(odometer)
  if ('tracker_id' in body) asset.tracker = trackerOn(asset)
  if (body.service_branch_id) asset.service_branch = data.branches.get(body.service_branch_id)
  platform.topics.publish('asset-statuses', status)
  return answer(204)
}

function nearby(call: Call) {
  const [latitude, longitude, miles] = ['latitude', 'longitude', 'range_miles'].map(name =>
    Number(call.query.get(name)),
  )
  return allSeenBy(call).filter(
    ({location}) =>
      location &&
      Math.hypot(location.latitude - latitude, (location.longitude - longitude) * Math.cos(latitude / 57.3)) *
        69 <=
        miles,
  )
}

function purchaseOf(call: Call) {
  if (!call.user.can_read_asset_financial_records) refuse(403, 'You may not see what assets cost.')
  const asset = assetOf(call)
  const {purchases} = call.data
  if (!purchases.has(asset.asset_id)) purchases.set(asset.asset_id, purchaseHistoryOf(asset))
  return purchases.get(asset.asset_id)!
}

function codesOf(call: Call) {
  const isCleared = call.query.get('is_cleared') === 'true'
  const codes = call.data.diagnosticCodes.get(assetOf(call).asset_id) ?? []
  return pageOf(
    codes.filter(({cleared}) => Boolean(cleared) === isCleared),
    call.query,
  )
}

/** Returns the latest rental of an asset that has already begun, or null. */
function latestRentalOf(call: Call, assetId: number) {
  const begun = [...call.data.rentals.values()].filter(
    ({equipment_id, rental_status_id}) =>
      equipment_id === assetId && rental_status_id >= ON_RENT && rental_status_id !== CANCELLED,
  )
  return begun.sort((a, b) => b.start_date.localeCompare(a.start_date))[0] ?? null
}

export const assetRoutes: Routes = {
  'GET /assets/:assetId': assetOf,
  'GET /v2/assets/:assetId': call => {
    const asset = assetOf(call)
    const {rental_branch_id} = asset
    const whole = {
      ...asset,
      rental_branch: call.data.branches.get(rental_branch_id ?? 0) ?? null,
      latest_rental: latestRentalOf(call, asset.asset_id),
    }
    return applyInclude(whole, parseFieldMask(call.query.get('include') ?? ''))
  },
  'PATCH /assets/:assetId': update,
  'GET /assets/:assetId/status': statusOf,
  'GET /assets/:assetId/services/minimal': call => {
    const asset = assetOf(call)
    const raised = [...call.data.workOrders.values()].filter(
      ({asset_id, work_order_status_id, work_order_originator}) =>
        asset_id === asset.asset_id &&
        work_order_status_id < CLOSED &&
        work_order_originator?.originator_type_id === BY_SERVICE_INTERVAL,
    )
    return upcomingServices(
      asset,
      statusOf(call),
      intervalId => raised.find(one => one.work_order_originator!.originator_id === intervalId)?.id,
    )
  },
  'GET /assets/:assetId/tracker-health': call => trackerHealthOf(assetOf(call), statusOf(call)),
  'GET /assets/:assetId/warranties': call => warrantiesOf(assetOf(call)),
  'GET /assets/:assetId/codes': codesOf,
  'GET /assets/:assetId/purchase-history-v2': purchaseOf,
  'PATCH /assets/:assetId/purchase-history-v2/:purchaseId': call => {
    Object.assign(purchaseOf(call), call.body)
    return answer(204)
  },
  'POST /purchase-history-v2/:postType': call => {
    const params = {...call.params, assetId: call.body.asset_id}
    Object.assign(purchaseOf({...call, params}), call.body, {
      purchase_history_id: call.data.newId('purchase'),
    })
    return answer(201, purchaseOf({...call, params}))
  },
  'POST /assets/:assetId/branch-assignments': call => {
    const asset = assetOf(call)
    const {branch_id, assignment_type_id} = call.body
    const branch = found(call.data.branches.get(branch_id), 'Branch')
    if (assignment_type_id === BRANCH_ASSET_ASSIGNMENT_TYPE_ID.inventory)
      Object.assign(asset, {inventory_branch_id: branch_id, inventory_branch: branch})
    return answer(201, asset)
  },
  'PUT /assets/:assetId/organizations': call => {
    const asset = assetOf(call)
    asset.organizations_assets = call.body.organization_ids.map((organization_id: number) => ({
      organization_id,
    }))
    return answer(204)
  },
  'GET /assets/:assetId/trips': call =>
    tripsOn(assetOf(call), statusOf(call), call.query.get('company_time_start_date')!),
  'GET /assets/:assetId/timecard': call =>
    timecardsBetween(assetOf(call), statusOf(call), call.query.get('start')!, call.query.get('end')!),
  'GET /maintenance-group-intervals/:intervalId': ({params}) =>
    found(findInterval(Number(params.intervalId)), 'Interval'),

  'GET /users/:userId/assets': allSeenBy,
  'POST /users/:userId/assets': create,
  'GET /users/:userId/assets/search': call => {
    const [field, value] = [call.query.get('field') ?? 'custom_name', call.query.get('value') ?? '']
    const matches = allSeenBy(call).filter(asset =>
      String(SEARCH_FIELDS[field]?.(asset) ?? '')
        .toLowerCase()
        .includes(value.toLowerCase()),
    )
    const [page, size] = [call.query.get('page') ?? 1, call.query.get('size') ?? matches.length]
    return {
      data: pageOf(matches, call.query),
      metadata: {page: Number(page), size: Number(size), total_count: matches.length},
    }
  },
  'POST /users/:userId/assets/all': call =>
    call.body.asset_ids
      .map((id: number) => call.data.assets.get(id))
      .filter((asset?: Asset) => asset && isSeenBy(call, asset)),
  'GET /users/:userId/filtered/assets': call => {
    const assets = allSeenBy(call)
    const by = (namesOf: (asset: Asset) => (string | null | undefined)[]) => {
      const categories: Record<string, {asset_ids: number[]}> = {}
      for (const asset of assets)
        for (const name of namesOf(asset))
          if (name) (categories[name] ??= {asset_ids: []}).asset_ids.push(asset.asset_id)
      return categories
    }
    return {
      asset_type: by(({asset_type_id}) => [asset_type_id && ASSET_TYPE_ID[asset_type_id]]),
      branch: by(({service_branch}) => [service_branch?.name]),
      group: by(({organizations_assets = []}) => organizations_assets.map(({name}) => name)),
      asset: {asset_is_msp: {asset_ids: []}, asset_is_tsp: {asset_ids: []}},
    }
  },
  'POST /users/:userId/assets/statuses': call =>
    call.body.asset_ids
      .filter((id: number) => call.data.assets.has(id) && isSeenBy(call, call.data.assets.get(id)!))
      .map((id: number) => call.data.statuses.get(id)),

  'GET /companies/:companyId/serviced-assets': call => {
    const {company_id} = call.user
    const isOthersOnly = call.query.get('exclude-owned') === 'true'
    return pageOf(
      allSeenBy(call).filter(
        asset =>
          asset.service_company_id === company_id && !(isOthersOnly && asset.company_id === company_id),
      ),
      call.query,
    )
  },
  'GET /companies/:companyId/assets-nearby': nearby,
  'POST /fleet/assets/is-custom-name-taken': call => ({
    is_asset_custom_name_taken: isNameTaken(call, call.body.custom_name),
  }),
}
