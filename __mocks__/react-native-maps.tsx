import {type Ref, useImperativeHandle} from 'react'
import {View, type ViewProps} from 'react-native'

type Props = ViewProps & {ref?: Ref<object>}

/** Replaces the map in unit tests. It shows the whole world. Markers and shapes are plain views with their test ids. */
export default function MapView({ref, ...props}: Props) {
  useImperativeHandle(ref, () => ({
    animateToRegion() {},
    fitToCoordinates() {},
    getMapBoundaries: async () => ({
      northEast: {latitude: 90, longitude: 180},
      southWest: {latitude: -90, longitude: -180},
    }),
    getCamera: async () => ({center: {latitude: 0, longitude: 0}, zoom: 2}),
  }))
  return <View {...props} />
}

export function Marker({ref, ...props}: Props) {
  useImperativeHandle(ref, () => ({redraw() {}}))
  return <View {...props} />
}
export const Polygon = View
export const Polyline = View
export const PROVIDER_GOOGLE = 'google'
