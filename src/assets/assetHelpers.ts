import {TYPES} from '@/api/rules/assetTypes'
import type {AssetRecord, AssetStatusRecord, TrackerHealth, TrackerRecord} from '@/api-types/assets'
import {ASSET_TYPE_ID} from '@/api-types/ids'
import {time} from '@/utils/dates'
import {formatDate} from '@/utils/LocaleSettings'
import {createPositionLink} from '@/utils/mapLinks'
import {capitalizeFirstLetter} from '@/utils/texts'
import {type DateInput, toDate} from '@/utils/toDate'

import {getStatusCode, isBeingHauled, isMoving, type StatusCode} from './assetStatus'
import {calculateDistanceFromAToB, convertToMiles, type Place} from './distances'

type Asset = Partial<AssetRecord>
type Status = Partial<AssetStatusRecord>

export const ASSET_INVENTORY_STATUS_READY_TO_RENT = 'Ready To Rent'

/** How every "last seen" time is written. */
export const LAST_SEEN_DATE_FORMAT: Intl.DateTimeFormatOptions = {
  hour: 'numeric',
  minute: '2-digit',
  day: 'numeric',
  month: 'numeric',
  year: 'numeric',
  timeZoneName: 'short',
}

const lastSeen = (date: DateInput) => formatDate(date, LAST_SEEN_DATE_FORMAT)
const UNKNOWN = '--'

type RunningRow = {header: string; value: string}

const lastContact = ({last_checkin_timestamp}: Status): RunningRow => ({
  header: 'Last Contact',
  value: lastSeen(last_checkin_timestamp),
})

const runningTime = ({last_engine_on_timestamp}: Status): RunningRow => ({
  header: 'Running Time',
  value: time(last_engine_on_timestamp) ?? UNKNOWN,
})

function lastHauled({last_trip_end_timestamp}: Status): RunningRow {
  const duration = time(last_trip_end_timestamp, true)
  return {header: 'Last Hauled', value: duration ? `${duration} ago` : UNKNOWN}
}

/** An asset that reported as it was switched off was parked at its last contact. */
function sinceOff(status: Status) {
  const parked = status.last_engine_off_timestamp
  const isLastContact = toDate(status.last_checkin_timestamp)?.getTime() === toDate(parked)?.getTime()
  const rows = [lastContact(status)]
  return isLastContact ? rows : [...rows, {header: 'Last Parked', value: lastSeen(parked)}]
}

const whileRunning = (status: Status) => [runningTime(status), lastContact(status)]

const RUNNING_ROWS: Record<StatusCode, (status: Status) => RunningRow[]> = {
  'asset-off': sinceOff,
  'asset-running': whileRunning,
  'asset-idling': whileRunning,
  'asset-heading': whileRunning,
  'asset-bluetooth-node': status => [lastContact(status)],
  'asset-not-communicating': status => [lastContact(status)],
  'asset-being-hauled': status => [lastHauled(status)],
}

/** Since when the asset does what it is doing, as labels with their values. */
export const getAssetRunningStatus = (asset: Asset) =>
  RUNNING_ROWS[getStatusCode(asset)](asset.asset_status ?? {})

export function getLastGpsSyncTimestamp(fix?: Partial<TrackerHealth['stale_gps']> | null) {
  const date = fix?.gps_timestamp || fix?.satellite_timestamp || fix?.timestamp
  return date ? lastSeen(date) : undefined
}

export const hasAddress = (status?: Status | null) => Boolean(status?.street && status.city && status.state)

export const concatAddress = ({street, city, state}: Status) => `${street}, ${city}, ${state?.abbreviation}`

/** For a status that `hasAddress`. A machine at work counts as standing where it works, even while it moves. */
export function getAddress(asset: Asset, status: Status) {
  if (isBeingHauled(status)) return 'Being Hauled'
  return asset.asset_type_id === TYPES.equipment || !isMoving(status) ? concatAddress(status) : 'Driving'
}

/** A tracker that has lost its way may tell half a position, which is none. */
export const getLocationFromAsset = (asset?: Asset | null) =>
  [asset?.asset_status?.location, asset?.location].find(
    place => typeof place?.latitude === 'number' && typeof place.longitude === 'number',
  )

export const getHeadingFromAsset = (asset?: Asset | null) => asset?.asset_status?.direction ?? null

export function getAssetGoogleMapURL(asset?: Asset | null) {
  const location = getLocationFromAsset(asset)
  return location ? createPositionLink(location) : undefined
}

/** In miles. */
export function calculateDistanceFromLocation(point: Place, asset: Asset) {
  const meters = calculateDistanceFromAToB(point, asset.asset_status?.location)
  return meters === null ? null : convertToMiles(meters)
}

export function setDistanceFromLocation<Located extends Asset>(point: Place, asset: Located) {
  const distance = calculateDistanceFromLocation(point, asset)
  const label = distance ? `${distance.toFixed(2)} miles` : ''
  return {...asset, distance_from_location: {distance, label}}
}

/** What people call an asset; its number if nobody has named it. */
export const getAssetName = ({custom_name, asset_id}: Asset) => custom_name || String(asset_id ?? '')

/** The make under which the platform files assets whose make is written into the model. */
const MAKE_WITHIN_MODEL_ID = 1

/** "Kubota SVL75"; the asset's plain name where one of the two is missing. */
export function getMakeModel({make, model, equipment_model, name}: Asset) {
  if (make?.equipment_make_id === MAKE_WITHIN_MODEL_ID) return model ?? ''
  const makeName = make?.name || equipment_model?.equipment_make?.name
  const modelName = equipment_model?.name || model
  return makeName && modelName ? `${makeName} ${modelName}` : (name ?? '')
}

/** "Small Tool" */
export const getHumanizedAssetType = (type?: ASSET_TYPE_ID | null) =>
  capitalizeFirstLetter(type ? ASSET_TYPE_ID[type] : undefined)

/** "MCX101: 46700123" */
export const getTrackerName = (tracker?: TrackerRecord | null) =>
  [tracker?.tracker_type?.name, tracker?.device_serial].filter(Boolean).join(': ')

export const getEquipmentClassName = ({equipment_model}: Asset) =>
  equipment_model?.equipment_classes?.[0]?.name ?? ''

const compare = <Value extends number | string>(a: Value, b: Value) => (a < b ? -1 : a > b ? 1 : 0)
// What lacks a type comes first, and what lacks a name last among its type.
const typeOf = ({asset_type_id}: Asset) => asset_type_id ?? Infinity
const LAST = '\uffff'

/** Small tools first, equipment last, each type by name; an asset that is listed twice is kept once. */
export function sortAssetsByTypeAndCustomName<Listed extends Asset>(assets: readonly Listed[]): Listed[] {
  const seen = new Set<unknown>()
  return [...assets]
    .sort((a, b) => compare(typeOf(b), typeOf(a)) || compare(a.custom_name ?? LAST, b.custom_name ?? LAST))
    .filter(({asset_id}) => !seen.has(asset_id) && seen.add(asset_id))
}
