import {useUserGeofences} from '@/api/queries/user'
import {mapAndFilterGeofenceData} from '@/assets/fleet/geofenceShapes'
import {MapPolygon} from '@/platform/map'
import type {Region} from '@/platform/map.types'

type Props = {
  isVisible: boolean
  /** Shows only the geofences that have a corner in this region. */
  region?: Region
}

/** The user's geofences. They load together with the map, so that they appear at once when they are switched on. */
export function GeofenceMarkers({isVisible, region}: Props) {
  const {data = []} = useUserGeofences()
  if (!isVisible) return null
  return mapAndFilterGeofenceData(data, region).map(({geofenceId, coords, fillColor, lineColor}) => (
    <MapPolygon
      key={geofenceId}
      coordinates={coords}
      fillColor={fillColor}
      strokeColor={lineColor}
      testID="geofence-marker"
    />
  ))
}
