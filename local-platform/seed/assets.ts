import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {ASSET_TYPE_ID} from '@/api-types/ids'
import type {LocationRecord} from '@/api-types/people'

import {photoOf} from '../pictures'
import {
  CATALOGUE,
  type CatalogueEntry,
  categoryRecord,
  classRecord,
  colorOf,
  makeRecord,
  modelRecord,
} from './catalogue'
import {type Branch, CORVANE, groupsOf, HUDSON, locationOf, PINECREST} from './companies'
import {createRandom, daysAgo, hoursAgo, type Random} from './random'
import {SITES} from './sites'
import {trackerOn} from './trackers'

const VEHICLE = '2'
const BLUETOOTH_TAG = 5

export type Asset = AssetRecord & {
  company_id: number
  equipment_class: {equipment_class_id: number; name: string}
  inventory_branch_id: number
  service_branch_id: number
}

/** What an asset may be doing, and how often each case occurs. */
const DOINGS = {off: 44, running: 20, idling: 6, hauled: 5, 'bluetooth node': 8, lost: 6, untracked: 11}
type Doing = keyof typeof DOINGS

/** The rental status of assets that are not on rent, and how often each status occurs. */
const YARD_STATUSES = {
  'Ready To Rent': 60,
  'Needs Inspection': 12,
  'Make Ready': 8,
  'Soft Down': 7,
  'Hard Down': 6,
  'Pending Return': 4,
  'Pre-Delivered': 3,
}

function weighted<Name extends string>(random: Random, weights: Record<Name, number>) {
  const names = Object.keys(weights) as Name[]
  let left = random.next() * names.reduce((sum, name) => sum + weights[name], 0)
  return names.find(name => (left -= weights[name]) < 0) ?? names[0]
}

const DRIVERS = ['Ben Kowalski', 'Tyrell Banks', 'Joanne Pruitt', 'Sam Whitehorse', 'Eddie Marsh']
const VIN_CHARACTERS = [...'ABCDEFGHJKLMNPRSTUVWXYZ0123456789']

function createAsset(asset_id: number, entry: CatalogueEntry, home: Branch, random: Random): Asset {
  const [make, model] = random.pick(entry.models)
  const isVehicle = entry.type === VEHICLE
  const machineClass = classRecord(entry)
  const photo = {
    filename: photoOf(entry.machine, colorOf(make)),
    photo_id: asset_id,
    small: true,
    medium: true,
  }
  // The small company has no workshop, so branch 7 of another company repairs its machines.
  const serviceBranch = home.company_id === PINECREST ? 7 : home.branch_id
  return {
    asset_id,
    asset_type_id: Number(entry.type),
    custom_name: `${entry.code}-${asset_id % 10_000}`,
    name: null,
    description: `${make} ${model}, ${entry.name}`,
    company_id: home.company_id,
    company: home.company,
    make: makeRecord(make),
    equipment_make_id: makeRecord(make).equipment_make_id,
    model,
    equipment_model: modelRecord(make, model),
    equipment_model_id: modelRecord(make, model).equipment_model_id,
    category: categoryRecord(entry.category),
    equipment_class: machineClass,
    equipment_class_id: machineClass.equipment_class_id,
    year: random.between(2014, 2024),
    serial_number: isVehicle
      ? null
      : `${make.slice(0, 2).toUpperCase()}${random.between(1_000_000, 9_999_999)}`,
    vin: isVehicle ? Array.from({length: 17}, () => random.pick(VIN_CHARACTERS)).join('') : null,
    placed_in_service: daysAgo(random.between(200, 2500)),
    date_created: daysAgo(2600),
    photo,
    photo_id: photo.photo_id,
    diagnostic_codes: [],
    driver_name: isVehicle ? random.pick(DRIVERS) : null,
    inventory_branch_id: home.branch_id,
    rental_branch_id: home.branch_id,
    service_branch_id: serviceBranch,
    service_company_id: home.company_id === PINECREST ? CORVANE : home.company_id,
    keypad: null,
    tracker_id: 700_000 + asset_id,
    camera_id: null,
    asset_tags: [],
    organizations_assets: groupsOf(home.company_id).filter((_, index) => asset_id % 5 === index),
    vehicle_id: isVehicle ? asset_id : null,
    equipment_id: isVehicle ? null : asset_id,
    price_per_hour: Number(entry.perDay) / 8,
  }
}

/** Creates the record of an asset that a user adds in the app. */
export const newAsset = (asset_id: number, home: Branch) =>
  ({
    asset_id,
    company_id: home.company_id,
    company: home.company,
    date_created: new Date().toISOString(),
    inventory_branch_id: home.branch_id,
    inventory_branch: home,
    service_branch_id: home.branch_id,
    service_branch: home,
    rental_branch_id: home.branch_id,
    service_company_id: home.company_id,
    diagnostic_codes: [],
    asset_tags: [],
    organizations_assets: [],
  }) as unknown as Asset

/** Returns the engine's values. If the engine is off, only the fuel level and the battery voltage are known. */
function engineValues(assetId: number, isPowered: boolean, isOn: boolean) {
  const random = createRandom(assetId)
  const [fuel, volts, coolant, oil, pressure, rpm] = [
    [8, 100],
    [121, 128],
    [172, 208],
    [180, 235],
    [28, 62],
    [850, 2200],
  ].map(([low, high]) => random.between(low, high))
  return {
    fuel_level: isPowered ? fuel : null,
    battery_voltage: isPowered ? (isOn ? volts + 15 : volts) / 10 : null,
    coolant_temperature: isOn ? coolant : null,
    engine_oil_temperature: isOn ? oil : null,
    engine_oil_pressure: isOn ? pressure : null,
    engine_rpm: isOn ? rpm : null,
  }
}

function createStatus(asset: Asset, entry: CatalogueEntry, place: LocationRecord, random: Random) {
  const isPowered = entry.meter !== ''
  const isVehicle = entry.type === VEHICLE
  let doing: Doing = weighted(random, DOINGS)
  if (!isPowered && doing !== 'untracked') doing = 'bluetooth node'
  if (doing === (isVehicle ? 'hauled' : 'idling')) doing = 'running'

  if (doing === 'untracked') asset.tracker_id = null
  if (doing === 'bluetooth node') asset.asset_tags = [{tag_id: BLUETOOTH_TAG}]
  const isOn = ['running', 'idling', 'hauled'].includes(doing)
  const lastSeen = doing === 'lost' ? random.between(90, 900) : random.next()
  const lastOff = lastSeen + random.between(1, 60)

  const status: AssetStatusRecord = {
    asset_id: asset.asset_id,
    engine_active: isOn && doing !== 'hauled',
    speed: isVehicle && doing === 'running' ? random.between(18, 70) : 0,
    direction: random.between(0, 359),
    location: {
      latitude: place.latitude + (random.next() - 0.5) / 150,
      longitude: place.longitude + (random.next() - 0.5) / 150,
    },
    street: place.street_1,
    city: place.city,
    state: place.state,
    geofences: [],
    hours: isPowered ? random.between(400, 62_000) / 10 : null,
    odometer: isVehicle ? random.between(9_000, 190_000) : null,
    driver_name: asset.driver_name,
    asset_inventory_status: weighted(random, YARD_STATUSES),
    average_fuel_economy: isVehicle ? random.between(9, 19) : null,
    ...engineValues(asset.asset_id, isPowered, isOn && doing !== 'hauled'),
    is_being_hauled: doing === 'hauled',
    is_being_hauled_timestamp: doing === 'hauled' ? hoursAgo(lastSeen) : null,
    is_ble_node: doing === 'bluetooth node',
    ble_low_battery: doing === 'bluetooth node' && random.chance(0.2),
    unplugged: doing === 'lost' && random.chance(0.4),
    start_idle_timestamp: doing === 'idling' ? hoursAgo(lastSeen + 0.4) : null,
    last_checkin_timestamp: doing === 'untracked' ? null : hoursAgo(lastSeen),
    last_engine_on_timestamp: isPowered ? hoursAgo(isOn ? lastSeen + 2 : lastOff + 4) : null,
    last_engine_off_timestamp: isPowered ? hoursAgo(lastOff) : null,
    last_trip_end_timestamp: hoursAgo(lastOff),
    out_of_lock_timestamp: doing === 'lost' ? hoursAgo(lastSeen) : null,
    modified_at: hoursAgo(lastSeen),
  }
  status.unplugged_timestamp = status.unplugged ? hoursAgo(lastSeen) : null
  return status
}

/**
 * Creates the machines of all companies. Each kind of machine occurs as often as its `share` in the catalogue. The
 * machines are spread over the open branches of their company.
 */
export function createAssets(branches: Map<number, Branch>, corvaneAssets: number) {
  const assets = new Map<number, Asset>()
  const statuses = new Map<number, AssetStatusRecord>()
  const kinds = CATALOGUE.flatMap(entry => Array<CatalogueEntry>(Number(entry.share)).fill(entry))

  const fleets = [
    [PINECREST, 51_001, 7],
    [HUDSON, 41_001, 42],
    [CORVANE, 11_001, corvaneAssets],
  ]
  for (const [companyId, firstId, count] of fleets) {
    const random = createRandom(companyId)
    const homes = [...branches.values()].filter(branch => branch.company_id === companyId && branch.active)
    for (let asset_id = firstId; asset_id < firstId + count; asset_id++) {
      const entry = random.pick(kinds)
      const home = random.pick(homes)
      const asset = createAsset(asset_id, entry, home, random)
      const sites = SITES.filter(site => site.branch === String(home.branch_id))
      const isOut = sites.length > 0 && random.chance(0.35)
      const status = createStatus(
        asset,
        entry,
        isOut ? locationOf(random.pick(sites)) : home.location,
        random,
      )
      if (isOut) status.asset_inventory_status = 'On Rent'
      asset.location = status.location
      asset.inventory_status = status.asset_inventory_status
      asset.tracker = trackerOn(asset)
      asset.inventory_branch = home
      asset.service_branch = branches.get(asset.service_branch_id)
      assets.set(asset_id, asset)
      statuses.set(asset_id, status)
    }
  }
  return {assets, statuses}
}

const SMALL_THINGS = [ASSET_TYPE_ID.attachment, ASSET_TYPE_ID.bucket]

/**
 * Removes photos, names and positions of attachments and buckets, because real data often lacks them. If one has a work
 * order, it stays complete.
 */
export function leaveGaps({
  assets,
  statuses,
  workOrders,
}: {
  assets: Map<number, Asset>
  statuses: Map<number, AssetStatusRecord>
  workOrders: Map<number, {asset_id?: number | null}>
}) {
  const inWork = new Set(Array.from(workOrders.values(), ({asset_id}) => asset_id))
  for (const asset of assets.values()) {
    if (inWork.has(asset.asset_id) || !SMALL_THINGS.includes(asset.asset_type_id!)) continue
    asset.photo = null
    if (asset.tracker_id) continue
    asset.custom_name = ''
    asset.location = null
    statuses.get(asset.asset_id)!.location = null
  }
}
