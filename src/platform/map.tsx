import {type ReactNode, useEffect, useRef, useState} from 'react'
import {Platform, Text, View} from 'react-native'
import MapView, {
  type MapMarker as NativeMarker,
  Marker,
  Polygon,
  Polyline,
  PROVIDER_GOOGLE,
} from 'react-native-maps'

import {buildKeys} from './buildKeys'
import type {MapKit} from './map.types'

export const MapSurface: MapKit['MapSurface'] = ({ref, userLocation, onPress, ...props}) => {
  const isGoogles = Platform.OS === 'android'
  // Without a key, that one ends the app.
  if (isGoogles && !buildKeys.GOOGLE_MAPS_API_KEY)
    return (
      <Text style={[props.style, {color: 'black', backgroundColor: 'white'}]}>
        There is no map in this version of the app.
      </Text>
    )

  return (
    <MapView
      ref={ref as never}
      provider={isGoogles ? PROVIDER_GOOGLE : undefined}
      // As in a browser. On a dark map, what is drawn for a light one would hardly be seen.
      userInterfaceStyle="light"
      showsMyLocationButton={false}
      showsPointsOfInterests={false}
      toolbarEnabled={false}
      showsUserLocation={Boolean(userLocation)}
      moveOnMarkerPress={false}
      {...props}
      onPress={({nativeEvent: {action}}) => action !== 'marker-press' && onPress?.()}
    />
  )
}

/** Google's maps draw a picture of each marker. It is taken anew for this long after a change, then costs nothing. */
const DRAWN_WITHIN_MS = 500

export const MapMarker: MapKit['MapMarker'] = ({children, ...props}) => {
  const marker = useRef<NativeMarker>(null)
  const [drawn, setDrawn] = useState<ReactNode>()
  useEffect(() => {
    const timer = setTimeout(() => {
      setDrawn(children)
      // By itself, Android takes a marker for unchanged while only what it holds has changed.
      marker.current?.redraw()
    }, DRAWN_WITHIN_MS)
    return () => clearTimeout(timer)
  }, [children])

  return (
    <Marker
      {...props}
      ref={marker}
      anchor={{x: 0.5, y: 0.5}}
      tracksViewChanges={drawn !== children}
      stopPropagation
    >
      {/* A native view of its own: the map takes the size and the touch target from the first one it gets. */}
      <View collapsable={false}>{children}</View>
    </Marker>
  )
}

export const MapPolygon: MapKit['MapPolygon'] = props => <Polygon {...props} />

export const MapPolyline: MapKit['MapPolyline'] = props => <Polyline {...props} />
