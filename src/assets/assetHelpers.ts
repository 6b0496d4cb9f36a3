import {isType} from '@/api/rules/assetTypes'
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

/** Returns the last contact, and when the asset was parked. If both are the same time, it is shown only once. */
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

/** Returns lines like "Last Contact" or "Running Time" with their values. The status decides which ones. */
export const getAssetRunningStatus = (asset: Asset) =>
  RUNNING_ROWS[getStatusCode(asset)](asset.asset_status ?? {})

export function getLastGpsSyncTimestamp(fix?: Partial<TrackerHealth['stale_gps']> | null) {
  const date = fix?.gps_timestamp || fix?.satellite_timestamp || fix?.timestamp
  return date ? lastSeen(date) : undefined
}

export const hasAddress = (status?: Status | null) => Boolean(status?.street && status.city && status.state)

export const concatAddress = ({street, city, state}: Status) => `${street}, ${city}, ${state?.abbreviation}`

/** Call it only if `hasAddress(status)`. Equipment keeps its address while it moves: it moves as it works. */
export function getAddress(asset: Asset, status: Status) {
  if (isBeingHauled(status)) return 'Being Hauled'
  return isType('equipment', asset) || !isMoving(status) ? concatAddress(status) : 'Driving'
}

/** Returns the asset's position. A faulty tracker may report a latitude without a longitude: that doesn't count. */
export const getLocationFromAsset = (asset?: Asset | null) =>
  [asset?.asset_status?.location, asset?.location].find(
    place => typeof place?.latitude === 'number' && typeof place.longitude === 'number',
  )

export const getHeadingFromAsset = (asset?: Asset | null) => asset?.asset_status?.direction ?? null

export function getAssetGoogleMapURL(asset?: Asset | null) {
  const location = getLocationFromAsset(asset)
  return location ? createPositionLink(location) : undefined
}

/** Returns miles, or null if one of the two places is unknown. */
export function calculateDistanceFromLocation(point: Place, asset: Asset) {
  const meters = calculateDistanceFromAToB(point, asset.asset_status?.location)
  return meters === null ? null : convertToMiles(meters)
}

export function setDistanceFromLocation<Located extends Asset>(point: Place, asset: Located) {
  const distance = calculateDistanceFromLocation(point, asset)
  const label = distance ? `${distance.toFixed(2)} miles` : ''
  return {...asset, distance_from_location: {distance, label}}
}

/** Returns the name that people gave the asset, or its number if it has no name. */
export const getAssetName = ({custom_name, asset_id}: Asset) => custom_name || String(asset_id ?? '')

/** A placeholder that the platform uses as make if the name of the make is already written in `model`. */
const MAKE_WITHIN_MODEL_ID = 1

/** Returns make and model, like "Kubota SVL75", or the asset's `name` if one of the two is missing. */
export function getMakeModel({make, model, equipment_model, name}: Asset) {
  if (make?.equipment_make_id === MAKE_WITHIN_MODEL_ID) return model ?? ''
  const makeName = make?.name || equipment_model?.equipment_make?.name
  const modelName = equipment_model?.name || model
  return makeName && modelName ? `${makeName} ${modelName}` : (name ?? '')
}

/** Returns the name of an asset type, for example "Small Tool". */
export const getHumanizedAssetType = (type?: ASSET_TYPE_ID | null) =>
  capitalizeFirstLetter(type ? ASSET_TYPE_ID[type] : undefined)

/** Returns the type and the number of a tracker, for example "MCX101: 46700123". */
export const getTrackerName = (tracker?: TrackerRecord | null) =>
  [tracker?.tracker_type?.name, tracker?.device_serial].filter(Boolean).join(': ')

export const getEquipmentClassName = ({equipment_model}: Asset) =>
  equipment_model?.equipment_classes?.[0]?.name ?? ''

const compare = <Value extends number | string>(a: Value, b: Value) => (a < b ? -1 : a > b ? 1 : 0)
// Assets without a type come first. Within a type, assets without a name come last.
const typeOf = ({asset_type_id}: Asset) => asset_type_id ?? Infinity
const LAST = '\uffff'

/** Sorts small tools first and equipment last, and each type by name. Removes duplicates. */
export function sortAssetsByTypeAndCustomName<Listed extends Asset>(assets: readonly Listed[]): Listed[] {
  const seen = new Set<unknown>()
  return [...assets]
    .sort((a, b) => compare(typeOf(b), typeOf(a)) || compare(a.custom_name ?? LAST, b.custom_name ?? LAST))
    .filter(({asset_id}) => !seen.has(asset_id) && seen.add(asset_id))
}
