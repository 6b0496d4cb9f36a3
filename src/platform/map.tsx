import {type ReactNode, useEffect, useImperativeHandle, useRef, useState} from 'react'
import {View} from 'react-native'
import NativeMap, {
  Marker as NativeMarker,
  Polygon as NativePolygon,
  Polyline as NativePolyline,
  PROVIDER_GOOGLE,
} from 'react-native-maps'

import {buildKeys} from './buildKeys'
import type {MapModule} from './map.types'
import {pressTarget, withSpan} from './mapMeasures'

const CENTRE = {x: 0.5, y: 0.5}

/** Google's maps draw a picture of each marker. It is taken anew for this long after a change, then costs nothing. */
const DRAWN_WITHIN_MS = 500

export const MapView: MapModule['MapView'] = ({
  ref,
  region,
  initialRegion,
  showsUserPosition,
  onUserPositionChange,
  onReady,
  onPress,
  ...props
}) => {
  const map = useRef<NativeMap>(null)
  useImperativeHandle(
    ref,
    () => ({
      animateToRegion: (to, durationMs) => map.current?.animateToRegion(withSpan(to), durationMs),
      fitToCoordinates: (coordinates, options) => map.current?.fitToCoordinates(coordinates, options),
      getMapBoundaries: () => map.current!.getMapBoundaries(),
      getCamera: () => map.current!.getCamera(),
    }),
    [],
  )

  return (
    <NativeMap
      {...props}
      ref={map}
      // An iPhone has Google's maps only with a key.
      provider={buildKeys.GOOGLE_MAPS_API_KEY ? PROVIDER_GOOGLE : undefined}
      region={region && withSpan(region)}
      initialRegion={initialRegion && withSpan(initialRegion)}
      showsUserLocation={showsUserPosition}
      showsMyLocationButton={false}
      showsPointsOfInterests={false}
      toolbarEnabled={false}
      moveOnMarkerPress={false}
      onMapReady={onReady}
      onUserLocationChange={({nativeEvent: {coordinate}}) => coordinate && onUserPositionChange?.(coordinate)}
      onPress={({nativeEvent: {action}}) => action !== 'marker-press' && onPress?.()}
    />
  )
}

export const Marker: MapModule['Marker'] = ({children, ...props}) => {
  const [drawn, setDrawn] = useState<ReactNode>()
  useEffect(() => {
    const timer = setTimeout(() => setDrawn(children), DRAWN_WITHIN_MS)
    return () => clearTimeout(timer)
  }, [children])

  return (
    <NativeMarker {...props} anchor={CENTRE} tracksViewChanges={drawn !== children} stopPropagation>
      <View style={props.onPress && pressTarget}>{children}</View>
    </NativeMarker>
  )
}

export const Polygon: MapModule['Polygon'] = props => <NativePolygon {...props} />
export const Polyline: MapModule['Polyline'] = props => <NativePolyline {...props} />
