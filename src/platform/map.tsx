import {Platform} from 'react-native'
import MapView, {Marker, Polygon, Polyline, PROVIDER_GOOGLE} from 'react-native-maps'

import {buildKeys} from './buildKeys'
import type {MapKit} from './map.types'

// An iPhone's build holds Google's map only if it has a key for it.
const provider = Platform.OS === 'android' || buildKeys.GOOGLE_MAPS_API_KEY ? PROVIDER_GOOGLE : undefined

export const MapSurface: MapKit['MapSurface'] = ({ref, userLocation, ...props}) => (
  <MapView
    ref={ref as never}
    provider={provider}
    showsMyLocationButton={false}
    showsPointsOfInterests={false}
    toolbarEnabled={false}
    showsUserLocation={Boolean(userLocation)}
    {...props}
  />
)

export const MapMarker: MapKit['MapMarker'] = props => (
  <Marker anchor={{x: 0.5, y: 0.5}} tracksViewChanges={false} stopPropagation {...props} />
)

export const MapPolygon: MapKit['MapPolygon'] = props => <Polygon {...props} />

export const MapPolyline: MapKit['MapPolyline'] = props => <Polyline {...props} />
