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
  // Without a key, Google's map ends the app.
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
      // Always use the light map, as in a browser: its markers and lines would be hard to see on a dark map.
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

/**
 * Google's map shows a picture of each marker. After a change, the map renews the picture for this long. After that,
 * the marker needs no more work.
 */
const DRAWN_WITHIN_MS = 500

export const MapMarker: MapKit['MapMarker'] = ({children, ...props}) => {
  const marker = useRef<NativeMarker>(null)
  const [drawn, setDrawn] = useState<ReactNode>()
  useEffect(() => {
    const timer = setTimeout(() => {
      setDrawn(children)
      // Android does not notice a change if only the content of the marker has changed.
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
      {/* The map takes the marker's size and touch area from the first native view, so this must be one. */}
      <View collapsable={false}>{children}</View>
    </Marker>
  )
}

/** A colour that is taken away again would end the app on Android. */
export const MapPolygon: MapKit['MapPolygon'] = ({fillColor = 'transparent', ...props}) => (
  <Polygon {...props} fillColor={fillColor} />
)

export const MapPolyline: MapKit['MapPolyline'] = props => <Polyline {...props} />
