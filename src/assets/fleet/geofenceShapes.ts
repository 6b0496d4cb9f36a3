import type {GeofenceRecord} from '@/api-types/people'
import type {LatLng, Region} from '@/platform/map.types'
import {colors, hexToRgba} from '@/ui-kit/colors'

const isInRegion = ({latitude, longitude}: LatLng, region: Region) =>
  Math.abs(latitude - region.latitude) < region.latitudeDelta / 2 &&
  Math.abs(longitude - region.longitude) < region.longitudeDelta / 2

/** Returns the shapes to draw for geofences. With a region, only for geofences that have a corner in it. */
export function mapAndFilterGeofenceData(geofences: GeofenceRecord[], region?: Region) {
  const shapes = geofences.flatMap(({geofence_id, geojson}) => {
    const ring = geojson?.geometry?.coordinates?.[0]
    if (!ring) return []
    const color = geojson.properties?.fill?.color || colors.defaultGeofence
    return {
      geofenceId: geofence_id,
      coords: ring.map(([longitude, latitude]) => ({latitude, longitude})),
      lineColor: color,
      fillColor: hexToRgba(color, 0.5),
    }
  })
  return region ? shapes.filter(({coords}) => coords.some(corner => isInRegion(corner, region))) : shapes
}
