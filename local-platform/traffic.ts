import {ASSET_TYPE_ID} from '@/api-types/ids'

import type {Platform} from './platform'

export const REPORT_EVERY_MS = 10_000
const HAULING_MPH = 45
const TURN = 20
const MILES_IN_DEGREE = 69

/** Moves each machine on the road by ten seconds, in a wide circle. Vehicles stop when they head north. */
export function moveMachines(platform: Platform) {
  const now = new Date().toISOString()
  for (const [assetId, status] of platform.data.statuses) {
    const {location, direction, engine_active, is_being_hauled, start_idle_timestamp} = status
    const isVehicle = platform.data.assets.get(assetId)?.asset_type_id === ASSET_TYPE_ID.vehicle
    if (!location || !(is_being_hauled || (engine_active && isVehicle))) continue

    const heading = ((direction ?? 0) + TURN) % 360
    if (isVehicle && heading < TURN && !start_idle_timestamp) {
      platform.report(assetId, {speed: 0, start_idle_timestamp: now})
      continue
    }
    const mph = isVehicle ? 25 + (assetId % 40) : HAULING_MPH
    const [way, angle] = [(mph / 3_600_000) * REPORT_EVERY_MS, (heading * Math.PI) / 180]
    platform.report(assetId, {
      direction: heading,
      speed: isVehicle ? mph : status.speed,
      start_idle_timestamp: null,
      location: {
        latitude: location.latitude + (way * Math.cos(angle)) / MILES_IN_DEGREE,
        longitude: location.longitude + (way * Math.sin(angle)) / MILES_IN_DEGREE,
      },
    })
  }
}
