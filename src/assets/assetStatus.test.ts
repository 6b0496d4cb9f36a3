import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'

import {getLocationStatus, getStatusCode} from './assetStatus'

const EQUIPMENT: Partial<AssetRecord> = {asset_type_id: 1}
const VEHICLE: Partial<AssetRecord> = {vehicle_id: 12}

const on = {engine_active: true}
const idle = {start_idle_timestamp: '2026-03-02T10:00:00Z'}
const lost = {out_of_lock_timestamp: '2026-03-02T10:00:00Z'}

it.each<[string, Partial<AssetRecord>, Partial<AssetStatusRecord> | undefined, string]>([
  ['an asset that never reported', {}, undefined, 'asset-off'],
  ['an asset with a Bluetooth tag', {asset_tags: [{tag_id: 5}]}, undefined, 'asset-bluetooth-node'],
  [
    'an asset that includes its status',
    {...VEHICLE, asset_status: on as AssetStatusRecord},
    undefined,
    'asset-running',
  ],
  ['a hauled machine with its engine on', EQUIPMENT, {...on, is_being_hauled: true}, 'asset-being-hauled'],
  ['a hauled machine out of reach', EQUIPMENT, {is_being_hauled: true, ...lost}, 'asset-not-communicating'],
  ['a moving machine that reports idling', EQUIPMENT, {...on, speed: 4, ...idle}, 'asset-running'],
  ['a moving vehicle', VEHICLE, {...on, speed: 30, is_ble_node: true}, 'asset-heading'],
  ['a vehicle idling in traffic', VEHICLE, {...on, speed: 30, ...idle}, 'asset-idling'],
  ['a vehicle rolling with its engine off', VEHICLE, {speed: 30}, 'asset-off'],
  ['a vehicle on a trailer', VEHICLE, {is_being_hauled: true}, 'asset-off'],
])('shows the right status for %s', (_, asset, status, code) => {
  expect(getStatusCode(asset, status)).toBe(code)
})

it.each([
  ['that is hauled', {is_being_hauled: true, street: 'Main St'}, [{}], 'isBeingHauled'],
  ['that drives through a geofence', {...on, speed: 9}, [{}], 'isInTransit'],
  ['that stands in a geofence', {street: 'Main St'}, [{}], 'isInGeofence'],
  ['that stands at an address', {street: null}, [], 'isAtAddress'],
  ['without a known location', {}, undefined, undefined],
])('sets at most one location status for a vehicle %s', (_, status, geofences, place) => {
  const flags = Object.entries(getLocationStatus(VEHICLE, status, geofences))
  expect(flags.filter(([, isSet]) => isSet).map(([name]) => name)).toEqual(place ? [place] : [])
})
