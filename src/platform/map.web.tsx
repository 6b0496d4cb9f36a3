import './leafletStyle'

import L from 'leaflet'
import {createContext, use, useEffect, useEffectEvent, useImperativeHandle, useRef, useState} from 'react'
import {createPortal} from 'react-dom'
import {Pressable, StyleSheet, View} from 'react-native'

import {buildKeys} from './buildKeys'
import type {LatLng, MapModule, Region} from './map.types'
import {pressTarget, withSpan} from './mapMeasures'

/** Only the local platform draws tiles. Without it the markers stand on plain ground. */
const platformUrl = buildKeys.LOCAL_PLATFORM_URL
const RETRY_TILE_MS = 3000

const NO_PADDING = {top: 0, right: 0, bottom: 0, left: 0}

const MapContext = createContext<L.Map | undefined>(undefined)

const toLeaflet = ({latitude, longitude}: LatLng): L.LatLngTuple => [latitude, longitude]
const fromLeaflet = ({lat, lng}: L.LatLng): LatLng => ({latitude: lat, longitude: lng})

function boundsOf(region: Region) {
  const {latitude, longitude, latitudeDelta, longitudeDelta} = withSpan(region)
  return L.latLngBounds(
    [latitude - latitudeDelta / 2, longitude - longitudeDelta / 2],
    [latitude + latitudeDelta / 2, longitude + longitudeDelta / 2],
  )
}

function regionOf(map: L.Map): Region {
  const bounds = map.getBounds()
  return {
    ...fromLeaflet(map.getCenter()),
    latitudeDelta: bounds.getNorth() - bounds.getSouth(),
    longitudeDelta: bounds.getEast() - bounds.getWest(),
  }
}

/** Whoever drags the map by one of its markers has not pressed the marker. */
function ignoreClickAfterDrag(map: L.Map, element: HTMLElement) {
  let wasDragged = false
  map.on('dragstart', () => {
    wasDragged = true
  })
  element.addEventListener('pointerdown', () => (wasDragged = false), true)
  element.addEventListener('click', event => wasDragged && event.stopPropagation(), true)
}

/** Keeps the map as large as its element. Without a size there was no zoom that could show the first region. */
function followSize(map: L.Map, element: HTMLElement, first?: Region) {
  const observer = new ResizeObserver(() => {
    const {x, y} = map.getSize()
    map.invalidateSize({animate: false})
    if (first && x * y === 0) map.fitBounds(boundsOf(first), {animate: false})
  })
  observer.observe(element)
  return () => observer.disconnect()
}

/** Leaflet asks for a tile once: after a time without a network the map would stay empty. */
function retryTile({tile}: L.TileErrorEvent) {
  setTimeout(() => tile.isConnected && tile.setAttribute('src', tile.getAttribute('src')!), RETRY_TILE_MS)
}

export const MapView: MapModule['MapView'] = ({
  ref,
  testID,
  style,
  initialRegion,
  region,
  mapType = 'standard',
  maxZoomLevel = 18,
  showsUserPosition = false,
  onUserPositionChange,
  onReady,
  onLayout,
  onPress,
  onTouchStart,
  onRegionChangeComplete,
  children,
}) => {
  const frame = useRef<View>(null)
  const [map, setMap] = useState<L.Map>()

  const open = useEffectEvent((element: HTMLElement) => {
    const created = L.map(element, {
      zoomControl: false,
      attributionControl: false,
      wheelDebounceTime: 80,
      zoomSnap: 0, // else a region is shown up to twice as large as asked
      minZoom: 2,
      maxZoom: maxZoomLevel,
    })
    const first = region ?? initialRegion
    if (first) created.fitBounds(boundsOf(first), {animate: false})
    else created.fitWorld({animate: false})
    ignoreClickAfterDrag(created, element)
    return {created, stopFollowing: followSize(created, element, first)}
  })
  useEffect(() => {
    const {created, stopFollowing} = open(frame.current as unknown as HTMLElement)
    setMap(created)
    return () => {
      stopFollowing()
      created.remove()
    }
  }, [])

  useEffect(() => {
    if (!map || !platformUrl) return
    const tiles = L.tileLayer(`${platformUrl}/tiles/${mapType}/{z}/{x}/{y}`)
      .on('tileerror', retryTile)
      .addTo(map)
    return () => void tiles.remove()
  }, [map, mapType])

  const tellRegion = useEffectEvent(() => map && onRegionChangeComplete?.(regionOf(map)))
  const press = useEffectEvent(() => onPress?.())
  const tellReady = useEffectEvent(() => onReady?.())
  useEffect(() => {
    if (!map) return
    tellReady()
    tellRegion()
    const listeners = {moveend: () => void tellRegion(), click: () => press()}
    map.on(listeners)
    return () => void map.off(listeners)
  }, [map])

  const shown = region && JSON.stringify(region)
  useEffect(() => {
    if (map && shown) map.fitBounds(boundsOf(JSON.parse(shown)), {animate: false})
  }, [map, shown])

  useImperativeHandle(
    ref,
    () => ({
      animateToRegion: (to, durationMs = 500) =>
        map?.flyToBounds(boundsOf(to), {duration: durationMs / 1000}),
      fitToCoordinates: (coordinates, {edgePadding = NO_PADDING, animated = true} = {}) =>
        map?.fitBounds(L.latLngBounds(coordinates.map(toLeaflet)), {
          paddingTopLeft: [edgePadding.left, edgePadding.top],
          paddingBottomRight: [edgePadding.right, edgePadding.bottom],
          animate: animated,
        }),
      getMapBoundaries: async () => ({
        northEast: fromLeaflet(map!.getBounds().getNorthEast()),
        southWest: fromLeaflet(map!.getBounds().getSouthWest()),
      }),
      getCamera: async () => ({center: fromLeaflet(map!.getCenter()), zoom: map!.getZoom()}),
    }),
    [map],
  )

  return (
    <View testID={testID} style={[styles.clipped, style]} onLayout={onLayout} onPointerDown={onTouchStart}>
      <View ref={frame} style={styles.map} role="region" accessibilityLabel="Map" />
      <MapContext value={map}>
        {map && children}
        {map && showsUserPosition && <UserPosition onChange={onUserPositionChange} />}
      </MapContext>
    </View>
  )
}

function UserPosition({onChange}: {onChange?: (position: LatLng) => void}) {
  const [position, setPosition] = useState<LatLng>()
  const move = useEffectEvent(({latitude, longitude}: LatLng) => {
    setPosition({latitude, longitude})
    onChange?.({latitude, longitude})
  })
  useEffect(() => {
    const id = navigator.geolocation.watchPosition(
      ({coords}) => move(coords),
      () => {}, // Who refused sees the map without it.
      // The app watches too, and has taken the only report of a device at rest: the last one will do.
      {enableHighAccuracy: true, maximumAge: Infinity},
    )
    return () => navigator.geolocation.clearWatch(id)
  }, [])
  return (
    position && (
      <Marker coordinate={position} testID="user-position">
        <View style={styles.user} />
      </Marker>
    )
  )
}

/** Keeps a layer on the map for as long as its component is drawn. */
function useLayer(layer: L.Layer) {
  const map = use(MapContext)
  useEffect(() => {
    if (map) layer.addTo(map)
    return () => void layer.remove()
  }, [map, layer])
}

function createContent() {
  const element = document.createElement('div')
  // The map must not take a press on the marker for one of its own.
  element.addEventListener('click', event => event.stopPropagation())
  return element
}

export const Marker: MapModule['Marker'] = ({
  coordinate: {latitude, longitude},
  zIndex = 0,
  testID,
  accessibilityLabel,
  onPress,
  children,
}) => {
  const [content] = useState(createContent)
  const [marker] = useState(() =>
    L.marker([latitude, longitude], {
      icon: L.divIcon({html: content, iconSize: [0, 0], className: ''}),
      interactive: false,
      keyboard: false,
    }),
  )
  useLayer(marker)
  useEffect(() => void marker.setLatLng([latitude, longitude]), [marker, latitude, longitude])
  useEffect(() => void marker.setZIndexOffset(zIndex * 10_000), [marker, zIndex])

  return createPortal(
    onPress ? (
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        onPress={onPress}
        style={[styles.marker, pressTarget]}
      >
        {children}
      </Pressable>
    ) : (
      <View testID={testID} accessibilityLabel={accessibilityLabel} style={styles.marker}>
        {children}
      </View>
    ),
    content,
  )
}

type Look = {strokeColor?: string; strokeWidth?: number; fillColor?: string; testID?: string}

function useShape(shape: L.Polyline | L.Polygon, coordinates: LatLng[], look: Look) {
  const {strokeColor, strokeWidth = 1, fillColor, testID} = look
  useLayer(shape)
  useEffect(() => void shape.setLatLngs(coordinates.map(toLeaflet)), [shape, coordinates])
  useEffect(() => {
    shape.setStyle({color: strokeColor ?? 'black', weight: strokeWidth, fillColor, fillOpacity: 1})
    if (testID) shape.getElement()?.setAttribute('data-testid', testID)
  }, [shape, strokeColor, strokeWidth, fillColor, testID])
  return null
}

export const Polygon: MapModule['Polygon'] = ({coordinates, ...look}) => {
  const [shape] = useState(() => L.polygon([], {interactive: false}))
  return useShape(shape, coordinates, look)
}

export const Polyline: MapModule['Polyline'] = ({coordinates, ...look}) => {
  const [shape] = useState(() => L.polyline([], {interactive: false, fill: false}))
  return useShape(shape, coordinates, look)
}

const styles = StyleSheet.create({
  clipped: {overflow: 'hidden'},
  // Leaflet's panes lie on layers of their own: none may rise above what the screen puts over the map.
  map: {...StyleSheet.absoluteFill, zIndex: 0},
  marker: {
    position: 'absolute',
    transform: [{translateX: '-50%'}, {translateY: '-50%'}],
    pointerEvents: 'auto',
  },
  user: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    borderColor: 'white',
    backgroundColor: '#1a73e8',
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.4)',
  },
})
