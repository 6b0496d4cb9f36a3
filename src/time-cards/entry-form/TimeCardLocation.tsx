import {useEffect, useRef, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import type {GeofenceRecord} from '@/api-types/people'
import type {EntryLocation} from '@/api-types/time'
import {isValidLocation} from '@/assets/distances'
import {MapMarker, MapPolygon, MapSurface} from '@/platform/map'
import type {LatLng, MapHandle} from '@/platform/map.types'
import {colors, hexToRgba} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'

type Props = {
  /** Where the user was. */
  location?: EntryLocation | null
  /** Where the job is. */
  geofence?: GeofenceRecord | null
}

const PADDING = 10
const MAP_PADDING = {top: PADDING, left: PADDING, right: PADDING, bottom: PADDING}

const cornersOf = (geofence?: GeofenceRecord | null): LatLng[] =>
  geofence?.geojson?.geometry?.coordinates?.[0]?.map(([longitude, latitude]) => ({latitude, longitude})) ?? []

/** Some records have the coordinates themselves, others have them in `coordinate`. */
const placeOf = (location?: EntryLocation | null) => location?.coordinate ?? location

/** A small map that shows where time was spent. */
export function TimeCardLocation({location, geofence}: Props) {
  const map = useRef<MapHandle>(null)
  const [isReady, setIsReady] = useState(false)
  const recorded = placeOf(location)
  const place = isValidLocation(recorded) ? recorded : undefined
  const corners = cornersOf(geofence)
  const shown = JSON.stringify([...(place ? [place] : []), ...corners])

  useEffect(() => {
    const points: LatLng[] = JSON.parse(shown)
    if (isReady && points.length > 0)
      map.current?.fitToCoordinates(points, {edgePadding: MAP_PADDING, animated: false})
  }, [isReady, shown])

  if (!place && corners.length === 0) return null
  const {fill, stroke} = geofence?.geojson?.properties ?? {}
  return (
    <MapSurface ref={map} style={styles.map} maxZoomLevel={15} onMapReady={() => setIsReady(true)}>
      {corners.length > 0 && (
        <MapPolygon
          coordinates={corners}
          fillColor={fill && hexToRgba(fill.color, fill.opacity)}
          strokeColor={stroke?.color}
          testID="time-card-geofence"
        />
      )}
      {place && (
        <MapMarker
          coordinate={place}
          accessibilityLabel="Where the time was recorded"
          testID="time-card-place"
        >
          <View style={styles.pin}>
            <Icon name="clock" type="solid" size={24} color={colors.primaryBlue} />
          </View>
        </MapMarker>
      )}
    </MapSurface>
  )
}

const styles = StyleSheet.create({
  map: {height: 150, width: '100%'},
  pin: {padding: 2, borderRadius: 16, backgroundColor: colors.white},
})
