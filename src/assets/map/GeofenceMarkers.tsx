import {useUserGeofences} from '@/api/queries/user'
import {mapAndFilterGeofenceData} from '@/assets/fleet/geofenceShapes'
import {MapPolygon} from '@/platform/map'
import type {Region} from '@/platform/map.types'

type Props = {
  isVisible: boolean
  /** Draws only what has a corner in it. */
  region?: Region
}

/** The areas that the user has marked. They are loaded with the map, so that they are there when they are wanted. */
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
