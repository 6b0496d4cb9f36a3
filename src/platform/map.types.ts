import type {ReactNode, Ref} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

export type LatLng = {latitude: number; longitude: number}
export type Region = LatLng & {latitudeDelta: number; longitudeDelta: number}

export type MapHandle = {
  animateToRegion(region: Region, durationMs?: number): void
  fitToCoordinates(
    coordinates: LatLng[],
    options?: {edgePadding?: Record<'top' | 'right' | 'bottom' | 'left', number>; animated?: boolean},
  ): void
  getMapBoundaries(): Promise<{northEast: LatLng; southWest: LatLng}>
  /** Returns what the map shows. Apple's maps have an altitude in metres, all other maps have a zoom. */
  getCamera(): Promise<{center: LatLng; zoom?: number; altitude?: number}>
}

type MapSurfaceProps = {
  ref?: Ref<MapHandle>
  style?: StyleProp<ViewStyle>
  /** The region that the map shows first. */
  initialRegion?: Region
  /** The map moves to this region whenever it changes. */
  region?: Region
  mapType?: 'standard' | 'satellite'
  maxZoomLevel?: number
  /** Marks the position of the user. On a phone, the mark then follows the user by itself. */
  userLocation?: LatLng
  /** Called when the functions of the map can be used. */
  onMapReady?: () => void
  /** Called when the user touches the map or moves it in another way. */
  onTouchStart?: () => void
  /** Called when the user presses the map itself, not something on it. */
  onPress?: () => void
  onRegionChangeComplete?: (region: Region) => void
  children?: ReactNode
}

/** The children of a marker are drawn centred on its coordinate. */
type MapMarkerProps = {
  coordinate: LatLng
  zIndex?: number
  onPress?: () => void
  accessibilityLabel?: string
  testID?: string
  children: ReactNode
}

type MapLineProps = {coordinates: LatLng[]; strokeColor?: string; strokeWidth?: number; testID?: string}

/** A map, and the components that can be placed on it. */
export type MapKit = {
  MapSurface: (props: MapSurfaceProps) => ReactNode
  MapMarker: (props: MapMarkerProps) => ReactNode
  MapPolygon: (props: MapLineProps & {fillColor?: string}) => ReactNode
  MapPolyline: (props: MapLineProps) => ReactNode
}
