import type {ComponentType, ReactNode, Ref} from 'react'
import type {LayoutChangeEvent, StyleProp, ViewStyle} from 'react-native'

export type LatLng = {latitude: number; longitude: number}
/** A centre, and how many degrees are in view around it. */
export type Region = LatLng & {latitudeDelta: number; longitudeDelta: number}
export type Bounds = {northEast: LatLng; southWest: LatLng}
export type EdgePadding = {top: number; right: number; bottom: number; left: number}

/** What a screen can ask of its map, from `onReady` on. */
export type MapHandle = {
  animateToRegion(region: Region, durationMs?: number): void
  fitToCoordinates(coordinates: LatLng[], options?: {edgePadding?: EdgePadding; animated?: boolean}): void
  getMapBoundaries(): Promise<Bounds>
  /** Google's maps tell their zoom, Apple's their altitude in metres. */
  getCamera(): Promise<{center: LatLng; zoom?: number; altitude?: number}>
}

export type MapViewProps = {
  ref?: Ref<MapHandle>
  testID?: string
  style?: StyleProp<ViewStyle>
  /** Where the map opens. */
  initialRegion?: Region
  /** The map moves whenever these values change; between that the user may move it. */
  region?: Region
  mapType?: 'standard' | 'satellite'
  maxZoomLevel?: number
  /** Marks where the device is, if the user lets the app know. */
  showsUserPosition?: boolean
  onUserPositionChange?: (position: LatLng) => void
  onReady?: () => void
  onLayout?: (event: LayoutChangeEvent) => void
  /** A press beside the markers. */
  onPress?: () => void
  onTouchStart?: () => void
  /** Also tells the region in which the map opens. */
  onRegionChangeComplete?: (region: Region) => void
  children?: ReactNode
}

/** Its middle stands on the coordinate. Without `onPress` it is a picture. */
export type MarkerProps = {
  coordinate: LatLng
  /** The higher ones cover the lower ones. */
  zIndex?: number
  testID?: string
  accessibilityLabel?: string
  onPress?: () => void
  children: ReactNode
}

type LineProps = {coordinates: LatLng[]; strokeColor?: string; strokeWidth?: number; testID?: string}

/** The one map of all features. Markers and shapes stand inside the `MapView`. */
export type MapModule = {
  MapView: ComponentType<MapViewProps>
  Marker: ComponentType<MarkerProps>
  Polygon: ComponentType<LineProps & {fillColor?: string}>
  Polyline: ComponentType<LineProps>
}
