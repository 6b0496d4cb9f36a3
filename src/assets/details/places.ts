import {isType} from '@/api/rules/assetTypes'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import type {GeofenceRecord} from '@/api-types/people'
import {isBeingHauled, isMoving} from '@/assets/assetStatus'
import root from '@/store'

type Status = Partial<AssetStatusRecord> | null | undefined
type Geofence = Pick<GeofenceRecord, 'geofence_id' | 'geofence_type_id'> & {name?: string | null}

/** The type of geofences that are the borders of a state. They tell nothing, because every asset is in one. */
export const STATE_TYPE_GEOFENCE = 2

/** Returns the street on one line, and city and state on the next, as far as they are known. */
export function getAddressFromAssetStatus(status: Status) {
  const streetAndCity = [status?.street, status?.city].filter(Boolean).join('\n')
  return [streetAndCity, status?.state?.abbreviation].filter(Boolean).join(', ') || null
}

/** Returns the asset's address, or "Being Hauled" or "Driving". Equipment keeps its address while it moves at work. */
export function getAddress(status: Status, asset?: Partial<AssetRecord>) {
  if (isBeingHauled(status)) return 'Being Hauled'
  if (asset && !isType('equipment', asset) && isMoving(status)) return 'Driving'
  return getAddressFromAssetStatus(status)
}

/** Returns the full records of the geofences that an asset has entered. */
export function getAssetGeofences<Place extends Geofence>(
  geofences?: Place[] | null,
  entered?: Pick<GeofenceRecord, 'geofence_id'>[] | null,
) {
  const ids = new Set(entered?.map(({geofence_id}) => geofence_id))
  return geofences?.filter(({geofence_id}) => ids.has(geofence_id)) ?? []
}

export const getGeofenceFromAssetStatus = (status: Status, geofences?: Geofence[] | null) =>
  getAssetGeofences(geofences, status?.geofences)
    .map(({name}) => name ?? 'Unknown Geofence')
    .join(', ')

/** Returns the names of the geofences that the asset is in, as far as the store knows them. */
export const getGeofences = (status: Status) =>
  getGeofenceFromAssetStatus(status, Object.values(root.store.getState().geofences.byGeofenceId))

type MaybeAssigned = Partial<Geofence> & {geofence?: Partial<Geofence>}

export const removeStateGeofences = <Entry extends MaybeAssigned>(entries?: Entry[] | null) =>
  entries?.filter(entry => (entry.geofence ?? entry).geofence_type_id !== STATE_TYPE_GEOFENCE) ?? []
