import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'

import {getLocationStatus, getStatusCode} from './assetStatus'

const EQUIPMENT: Partial<AssetRecord> = {asset_type_id: 1}
const VEHICLE: Partial<AssetRecord> = {vehicle_id: 12}

const on = {engine_active: true}
const idle = {start_idle_timestamp: '2026-03-02T10:00:00Z'}
const lost = {out_of_lock_timestamp: '2026-03-02T10:00:00Z'}

it.each<[string, Partial<AssetRecord>, Partial<AssetStatusRecord> | undefined, string]>([
  ['an asset that never reported', {}, undefined, 'asset-off'],
  ['one with a Bluetooth tag', {asset_tags: [{tag_id: 5}]}, undefined, 'asset-bluetooth-node'],
  [
    'the status within the asset',
    {...VEHICLE, asset_status: on as AssetStatusRecord},
    undefined,
    'asset-running',
  ],
  ['a hauled machine, engine on', EQUIPMENT, {...on, is_being_hauled: true}, 'asset-being-hauled'],
  ['a hauled machine out of reach', EQUIPMENT, {is_being_hauled: true, ...lost}, 'asset-not-communicating'],
  ['a machine that moves and idles', EQUIPMENT, {...on, speed: 4, ...idle}, 'asset-running'],
  ['a car on the road', VEHICLE, {...on, speed: 30, is_ble_node: true}, 'asset-heading'],
  ['a car in traffic', VEHICLE, {...on, speed: 30, ...idle}, 'asset-idling'],
  ['a car rolling with its engine off', VEHICLE, {speed: 30}, 'asset-off'],
  ['a car on a trailer', VEHICLE, {is_being_hauled: true}, 'asset-off'],
])('%s', (_, asset, status, code) => {
  expect(getStatusCode(asset, status)).toBe(code)
})

it.each([
  ['hauled', {is_being_hauled: true, street: 'Main St'}, [{}], 'isBeingHauled'],
  ['driving through a site', {...on, speed: 9}, [{}], 'isInTransit'],
  ['standing on a site', {street: 'Main St'}, [{}], 'isInGeofence'],
  ['standing at an address', {street: null}, [], 'isAtAddress'],
  ['nowhere known', {}, undefined, undefined],
])('a vehicle %s is in one place only', (_, status, geofences, place) => {
  const flags = Object.entries(getLocationStatus(VEHICLE, status, geofences))
  expect(flags.filter(([, isSet]) => isSet).map(([name]) => name)).toEqual(place ? [place] : [])
})
