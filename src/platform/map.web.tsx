import './leafletStyle'

import L from 'leaflet'
import {
  createContext,
  type RefObject,
  use,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import {createPortal} from 'react-dom'
import {StyleSheet, TouchableOpacity, View} from 'react-native'

import {buildKeys} from './buildKeys'
import type {LatLng, MapKit, Region} from './map.types'

const MAX_ZOOM = 18
const RETRY_TILE_MS = 3000
const USER_DOT =
  '<div style="box-sizing: border-box; height: 100%; border: 2px solid #fff; border-radius: 50%; background: #1a73e8"></div>'

const HOME = L.latLngBounds([25, -125], [49, -67])

const MapContext = createContext<L.Map | undefined>(undefined)

const toPoint = ({latitude, longitude}: LatLng): L.LatLngTuple => [latitude, longitude]
const fromPoint = ({lat, lng}: L.LatLng): LatLng => ({latitude: lat, longitude: lng})

const toBounds = ({latitude, longitude, latitudeDelta, longitudeDelta}: Region) =>
  L.latLngBounds(
    [latitude - latitudeDelta / 2, longitude - longitudeDelta / 2],
    [latitude + latitudeDelta / 2, longitude + longitudeDelta / 2],
  )

function regionOf(map: L.Map): Region {
  const bounds = map.getBounds()
  return {
    ...fromPoint(map.getCenter()),
    latitudeDelta: bounds.getNorth() - bounds.getSouth(),
    longitudeDelta: bounds.getEast() - bounds.getWest(),
  }
}

/** Ignores the click at the end of a drag. Otherwise a user who drags the map by a marker would press the marker. */
function ignorePressesAfterDrags(map: L.Map) {
  const container = map.getContainer()
  let wasDragged = false
  container.addEventListener('pointerdown', () => (wasDragged = false), true)
  map.on('dragstart', () => (wasDragged = true))
  container.addEventListener('click', event => wasDragged && event.stopPropagation(), true)
}

function useLeaflet(frame: RefObject<View | null>, start: Region | undefined, maxZoom: number) {
  const [map, setMap] = useState<L.Map>()
  const show = (created: L.Map) => created.fitBounds(start ? toBounds(start) : HOME, {animate: false})
  const create = useEffectEvent(() => {
    const created = L.map(frame.current as unknown as HTMLElement, {
      zoomControl: false,
      attributionControl: false,
      wheelDebounceTime: 80,
      zoomSnap: 0, // else a region is shown up to twice as large as asked
      maxZoom,
      minZoom: 2,
    })
    ignorePressesAfterDrags(created)
    return show(created)
  })
  const takeNewSize = useEffectEvent((created: L.Map) => {
    const {x, y} = created.getSize()
    created.invalidateSize({animate: false})
    // If the map had no size before, it could not show the region then.
    if (x * y === 0) show(created)
  })

  useEffect(() => {
    const created = create()
    const resized = new ResizeObserver(() => takeNewSize(created))
    resized.observe(created.getContainer())
    created.whenReady(() => setMap(created))
    return () => {
      resized.disconnect()
      // Otherwise Leaflet would finish a running zoom a moment later, when the map has already been removed.
      Object.assign(created, {_animatingZoom: false})
      created.remove()
    }
  }, [])
  return map
}

export const MapSurface: MapKit['MapSurface'] = ({
  ref,
  style,
  initialRegion,
  region,
  mapType = 'standard',
  maxZoomLevel = MAX_ZOOM,
  userLocation,
  onMapReady,
  onTouchStart,
  onPress,
  onRegionChangeComplete,
  children,
}) => {
  const frame = useRef<View>(null)
  const map = useLeaflet(frame, region ?? initialRegion, maxZoomLevel)

  useEffect(() => {
    // The background of the map comes from the local platform. Without it, only the markers and lines are visible.
    if (!map || !buildKeys.LOCAL_PLATFORM_URL) return
    const tiles = L.tileLayer(`${buildKeys.LOCAL_PLATFORM_URL}/tiles/${mapType}/{z}/{x}/{y}.svg`, {
      maxZoom: MAX_ZOOM,
    }).addTo(map)
    // Leaflet requests each tile only once. Repeat the request, so that the map fills when the network comes back.
    tiles.on('tileerror', ({tile}) => {
      const picture = tile as HTMLImageElement
      setTimeout(() => picture.isConnected && picture.setAttribute('src', picture.src), RETRY_TILE_MS)
    })
    return () => void tiles.remove()
  }, [map, mapType])

  const {latitude, longitude} = userLocation ?? {}
  useEffect(() => {
    if (!map || latitude === undefined || longitude === undefined) return
    // Use a marker for the dot. Leaflet's own circle would grow during an animated zoom until it covers the screen.
    const dot = L.marker([latitude, longitude], {
      icon: L.divIcon({html: USER_DOT, iconSize: [16, 16], className: ''}),
      interactive: false,
      keyboard: false,
      zIndexOffset: -10_000,
    }).addTo(map)
    return () => void dot.remove()
  }, [map, latitude, longitude])

  const reportTouch = useEffectEvent(() => onTouchStart?.())
  const reportReady = useEffectEvent(() => onMapReady?.())
  const reportRegion = useEffectEvent((moved: L.Map) => onRegionChangeComplete?.(regionOf(moved)))
  const reportPress = useEffectEvent(({originalEvent}: L.LeafletMouseEvent) => {
    if (!(originalEvent.target as Element).closest('.leaflet-marker-icon')) onPress?.()
  })
  // Add the listeners after the map is in the state, because they may call the functions of the map.
  useEffect(() => {
    if (!map) return
    const tell = () => reportRegion(map)
    const press = (event: L.LeafletMouseEvent) => reportPress(event)
    // The mouse wheel and some keys also move the map.
    const touch = () => reportTouch()
    const touchByKey = ({originalEvent}: L.LeafletKeyboardEvent) => {
      if (/^(Arrow|[-+=])/.test(originalEvent.key)) touch()
    }
    const container = map.getContainer()
    reportReady()
    tell()
    map.on('moveend', tell).on('click', press).on('keydown', touchByKey)
    container.addEventListener('wheel', touch)
    return () => {
      map.off('moveend', tell).off('click', press).off('keydown', touchByKey)
      container.removeEventListener('wheel', touch)
    }
  }, [map])

  const wanted = region && JSON.stringify(region)
  useEffect(() => {
    if (map && wanted) map.fitBounds(toBounds(JSON.parse(wanted)), {animate: false})
  }, [map, wanted])

  useImperativeHandle(
    ref,
    () => ({
      animateToRegion(to, durationMs = 500) {
        if (durationMs > 0) map?.flyToBounds(toBounds(to), {duration: durationMs / 1000})
        else map?.fitBounds(toBounds(to), {animate: false})
      },
      fitToCoordinates(coordinates, {edgePadding, animated = true} = {}) {
        const {top = 0, right = 0, bottom = 0, left = 0} = edgePadding ?? {}
        map?.fitBounds(L.latLngBounds(coordinates.map(toPoint)), {
          paddingTopLeft: [left, top],
          paddingBottomRight: [right, bottom],
          animate: animated,
        })
      },
      getMapBoundaries: async () => ({
        northEast: fromPoint(map!.getBounds().getNorthEast()),
        southWest: fromPoint(map!.getBounds().getSouthWest()),
      }),
      getCamera: async () => ({center: fromPoint(map!.getCenter()), zoom: map!.getZoom()}),
    }),
    [map],
  )

  return (
    <View style={[styles.surface, style]} onPointerDown={onTouchStart}>
      <View ref={frame} style={styles.frame} role="region" aria-label="Map" />
      {map && <MapContext value={map}>{children}</MapContext>}
    </View>
  )
}

export const MapMarker: MapKit['MapMarker'] = ({
  coordinate: {latitude, longitude},
  zIndex = 0,
  onPress,
  accessibilityLabel,
  testID,
  children,
}) => {
  const map = use(MapContext)!
  const [element] = useState(() => document.createElement('div'))

  useEffect(() => {
    const marker = L.marker([latitude, longitude], {
      icon: L.divIcon({html: element, iconSize: [0, 0], className: ''}),
      interactive: false,
      keyboard: false,
      zIndexOffset: zIndex * 10_000,
    }).addTo(map)
    return () => void marker.remove()
  }, [map, element, latitude, longitude, zIndex])

  const look = {style: styles.marker, testID, accessibilityLabel}
  return createPortal(
    onPress ? (
      <TouchableOpacity {...look} onPress={onPress} accessibilityRole="button">
        {children}
      </TouchableOpacity>
    ) : (
      <View {...look} accessibilityRole="image">
        {children}
      </View>
    ),
    element,
  )
}

/** Draws a shape on the map while the component is shown. Draws it again when its points or its look change. */
function useShape(make: () => L.Path, testID: string | undefined, deps: readonly unknown[]) {
  const map = use(MapContext)!
  const makeShape = useEffectEvent(make)
  const version = JSON.stringify(deps)
  useEffect(() => {
    const shape = makeShape().addTo(map)
    if (testID) shape.getElement()?.setAttribute('data-testid', testID)
    return () => void shape.remove()
  }, [map, testID, version])
}

export const MapPolygon: MapKit['MapPolygon'] = ({
  coordinates,
  strokeColor,
  strokeWidth = 1,
  fillColor,
  testID,
}) => {
  const look = {color: strokeColor, weight: strokeWidth, fillColor, fillOpacity: 1, interactive: false}
  useShape(() => L.polygon(coordinates.map(toPoint), look), testID, [coordinates, look])
  return null
}

export const MapPolyline: MapKit['MapPolyline'] = ({coordinates, strokeColor, strokeWidth = 1, testID}) => {
  const look = {color: strokeColor, weight: strokeWidth, interactive: false}
  useShape(() => L.polyline(coordinates.map(toPoint), look), testID, [coordinates, look])
  return null
}

const styles = StyleSheet.create({
  surface: {overflow: 'hidden'},
  // The parts of the map have high z-indexes. This keeps them below the rest of the screen.
  frame: {...StyleSheet.absoluteFill, zIndex: 0},
  marker: {
    position: 'absolute',
    transform: [{translateX: '-50%'}, {translateY: '-50%'}],
    pointerEvents: 'auto',
  },
})
