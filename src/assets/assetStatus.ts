import {isType} from '@/api/rules/assetTypes'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'

/** An asset's live status. If it has not loaded, all its fields count as missing. */
type Status = Partial<AssetStatusRecord> | null | undefined
type Asset = Partial<AssetRecord> | null | undefined

const BLUETOOTH_TAG_ID = 5

const toWholeNumber = (value?: number | null) => Math.round(value ?? 0).toLocaleString()

export const driverName = (status: Status) => status?.driver_name
export const regenState = (status: Status) => status?.diesel_particles_filter_regen_status
export const fuelEconomy = (status: Status) => toWholeNumber(status?.average_fuel_economy)
export const hours = (status: Status) => toWholeNumber(status?.hours)
export const mileage = (status: Status) => toWholeNumber(status?.odometer)
export const speed = (status: Status) => toWholeNumber(status?.speed)

export const isBeingHauled = (status: Status) => Boolean(status?.is_being_hauled)
export const isEngineOn = (status: Status) => Boolean(status?.engine_active)
export const isIdling = (status: Status) => Boolean(status?.start_idle_timestamp)
export const isMoving = (status: Status) => isEngineOn(status) && Number(status?.speed) > 0
export const isOutOfLock = (status: Status) => Boolean(status?.out_of_lock_timestamp)

/** Whether the asset is equipment. An old record may be equipment by its type and a vehicle by its id: it is both. */
export const isEquipment = (asset: Asset) => isType('equipment', asset) || Boolean(asset?.equipment_id)
export const isVehicle = (asset: Asset) => isType('vehicle', asset) || Boolean(asset?.vehicle_id)
export const isDriving = (asset: Asset, status: Status) => isVehicle(asset) && isMoving(status)

export const hasBluetooth = (asset: Asset, status: Status) =>
  Boolean(status?.is_ble_node || asset?.asset_tags?.some(({tag_id}) => tag_id === BLUETOOTH_TAG_ID))

const factsOf = (asset: Asset, status: Status) => ({
  isOn: isEngineOn(status),
  isEquipment: isEquipment(asset),
  isMoving: isMoving(status),
  isIdling: isIdling(status),
  isHauled: isBeingHauled(status),
  hasBluetooth: hasBluetooth(asset, status),
  isOutOfLock: isOutOfLock(status),
})
type Facts = ReturnType<typeof factsOf>

/** Whether each status code applies. If several apply, the last of them counts. */
const CODES = {
  'asset-off': it => !it.isOn && !it.hasBluetooth,
  'asset-bluetooth-node': it => !it.isOn && it.hasBluetooth,
  'asset-running': it => it.isOn && (it.isEquipment || (!it.isMoving && !it.isIdling)),
  'asset-heading': it => it.isOn && !it.isEquipment && it.isMoving,
  'asset-idling': it => it.isOn && !it.isEquipment && it.isIdling,
  'asset-being-hauled': it => it.isEquipment && it.isHauled,
  'asset-not-communicating': it => it.isOutOfLock,
} satisfies Record<string, (facts: Facts) => boolean>

export type StatusCode = keyof typeof CODES

const IN_ORDER = Object.entries(CODES) as [StatusCode, (facts: Facts) => boolean][]

/** Returns a code for what the asset is doing. Without `status`, it reads the status within `asset`. */
export function getStatusCode(asset: Asset, status: Status = asset?.asset_status): StatusCode {
  const facts = factsOf(asset, status)
  return IN_ORDER.findLast(([, holds]) => holds(facts))?.[0] ?? 'asset-off'
}

/** Tells whether the asset is on a trailer, on the road, on a site or at an address. The first that applies counts. */
export function getLocationStatus(asset: Asset, status: Status, geofences: unknown = []) {
  const isHauled = isBeingHauled(status)
  const isOnTheMove = isHauled || isDriving(asset, status)
  const isOnSite = Array.isArray(geofences) && geofences.length > 0
  const hasPlace = ['street', 'city', 'state'].some(key => key in (status ?? {}))
  return {
    isBeingHauled: isHauled,
    isInTransit: isOnTheMove && !isHauled,
    isInGeofence: isOnSite && !isOnTheMove,
    isAtAddress: !isOnTheMove && !isOnSite && hasPlace,
  }
}

export default {
  driverName,
  regenState,
  fuelEconomy,
  hours,
  mileage,
  speed,
  isBeingHauled,
  isEngineOn,
  isEquipment,
  isVehicle,
  hasBluetooth,
  isIdling,
  isMoving,
  isDriving,
  isOutOfLock,
  getStatusCode,
  getLocationStatus,
}
