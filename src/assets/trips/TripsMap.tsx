import {memo} from 'react'
import {StyleSheet, View} from 'react-native'

import type {TrackingIncident} from '@/api-types/trips'
import {isValidLocation} from '@/assets/distances'
import {findRegionOf} from '@/assets/fleet/assetPoints'
import {withRoomAround} from '@/assets/fleet/regions'
import {Notice} from '@/components/Notice'
import {MapMarker, MapPolyline, MapSurface} from '@/platform/map'
import type {LatLng} from '@/platform/map.types'
import {colors} from '@/ui-kit/colors'
import {lightTheme} from '@/ui-kit/theme/themes'

import {EndMark, IncidentMark, StartMark} from './marks'
import {getIncidentSeverity} from './timeline'

type Props = {
  /** The places that each trip passed, in order. */
  trips: LatLng[][]
  incidents?: TrackingIncident[]
}

// The light theme, because the map is light in both themes.
const {primary, surface, error, warning, primaryContainer} = lightTheme.colors
const STROKE_COLOR = colors.mapStroke
const INCIDENT_COLORS = {crit: error, warn: warning, info: primaryContainer}

const getIncidentColor = ({tracking_incident_type_id: typeId}: TrackingIncident) =>
  INCIDENT_COLORS[getIncidentSeverity(typeId)]

/** A map with the paths of some trips, and what happened on them. It shows all paths until the user moves it. */
export const TripsMap = memo(function TripsMap({trips, incidents = []}: Props) {
  const ways = trips.filter(places => places.length > 0)
  if (ways.length === 0) {
    return (
      <View style={[styles.map, styles.missing]}>
        <Notice text="No Map" />
      </View>
    )
  }

  const region = findRegionOf(ways.flat().map(({longitude, latitude}) => [longitude, latitude]))
  return (
    <MapSurface style={styles.map} region={withRoomAround(region)}>
      {ways.map((places, index) => (
        <MapPolyline key={index} coordinates={places} strokeColor={STROKE_COLOR} strokeWidth={2} />
      ))}
      {incidents.map(
        incident =>
          isValidLocation(incident.tracking_event?.location) && (
            <MapMarker
              key={incident.tracking_incident_id}
              coordinate={incident.tracking_event.location}
              accessibilityLabel={incident.tracking_incident_type?.name}
              testID={`incident-${incident.tracking_incident_id}`}
            >
              <IncidentMark color={getIncidentColor(incident)} edge={STROKE_COLOR} />
            </MapMarker>
          ),
      )}
      {ways.flatMap((places, index) => [
        <MapMarker
          key={`start-${index}`}
          coordinate={places[0]}
          zIndex={1}
          accessibilityLabel="Start"
          testID="start"
        >
          <StartMark color={primary} ground={surface} />
        </MapMarker>,
        <MapMarker
          key={`end-${index}`}
          coordinate={places.at(-1)!}
          zIndex={1}
          accessibilityLabel="End"
          testID="end"
        >
          <EndMark color={primary} ground={surface} />
        </MapMarker>,
      ])}
    </MapSurface>
  )
})

const styles = StyleSheet.create({map: {flex: 1, minHeight: 150}, missing: {justifyContent: 'center'}})
