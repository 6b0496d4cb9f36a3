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
  /** One map tells its zoom, another one its altitude in metres. */
  getCamera(): Promise<{center: LatLng; zoom?: number; altitude?: number}>
}

type MapSurfaceProps = {
  ref?: Ref<MapHandle>
  style?: StyleProp<ViewStyle>
  /** Where the map opens. */
  initialRegion?: Region
  /** Where the map is, whenever this changes. */
  region?: Region
  mapType?: 'standard' | 'satellite'
  maxZoomLevel?: number
  /** Marks where the user is. A phone's map then follows them by itself. */
  userLocation?: LatLng
  /** From now on the map can be asked and moved. */
  onMapReady?: () => void
  /** The user takes hold of the map, or moves it in another way. */
  onTouchStart?: () => void
  /** The map itself was pressed, not what lies on it. */
  onPress?: () => void
  onRegionChangeComplete?: (region: Region) => void
  children?: ReactNode
}

/** Its children are drawn centred on the coordinate. */
type MapMarkerProps = {
  coordinate: LatLng
  zIndex?: number
  onPress?: () => void
  accessibilityLabel?: string
  testID?: string
  children: ReactNode
}

type MapLineProps = {coordinates: LatLng[]; strokeColor?: string; strokeWidth?: number; testID?: string}

/** A map and what can lie on it. */
export type MapKit = {
  MapSurface: (props: MapSurfaceProps) => ReactNode
  MapMarker: (props: MapMarkerProps) => ReactNode
  MapPolygon: (props: MapLineProps & {fillColor?: string}) => ReactNode
  MapPolyline: (props: MapLineProps) => ReactNode
}
