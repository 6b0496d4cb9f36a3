import Supercluster from 'supercluster'

import type {Region} from '@/platform/map.types'

import {
  type AssetPoint,
  findCenterOfVisibleAssets,
  findMarkersInBounds,
  isCoordinateInBounds,
} from './assetPoints'
import type {MapState} from './mapState'
import {type Bounds, type Camera, withEdges, withRoomAround} from './regions'

/** Assets that would cover each other on the map. They are drawn as one badge. */
export type AssetCluster = {
  type: 'Feature'
  id: string
  geometry: AssetPoint['geometry']
  properties: {
    cluster: true
    cluster_id: string
    point_count: number
    /** Returns the region to show when the cluster is opened, so that its assets come apart. */
    getExpansionRegion: () => Region
  }
}
export type MapItem = AssetPoint | AssetCluster

/** The part of the map that is visible. */
type View = Pick<MapState, 'activeBounds' | 'activeRegion' | 'activeCamera'>

export const isCluster = (item: MapItem): item is AssetCluster => 'cluster' in item.properties

const EXTENT = 512
const MIN_ZOOM = 2
const MAX_ZOOM = 12

/** Below this zoom, neighbouring clusters are joined once more. Otherwise the map of a country would be full of them. */
const CLOSE_ZOOM = 8

/** The most items on the map. More would cover each other and slow it down, so a large yard stays clustered. */
const MOST_MARKERS = 150

/** How far an asset on the screen must move until the clusters are made anew, in pixels. */
const FAR = 10

/** The smallest region that is shown when a cluster is opened, in degrees. Neighbours can then be told apart. */
const FEW_MACHINES = 0.001

export const radiusOptions = {
  MAX_ZOOMED_IN: 0.5,
  ZOOMED_IN: 10,
  ZOOM: 15,
  ZOOMED_OUT: 20,
  MAX_ZOOMED_OUT: 40,
}

/** Returns how near assets must be to form a cluster. Some maps report a zoom, others the height of the camera. */
export function getClusterRadius(camera?: Pick<Camera, 'zoom' | 'altitude'>) {
  const {MAX_ZOOMED_IN, ZOOMED_IN, ZOOM, ZOOMED_OUT, MAX_ZOOMED_OUT} = radiusOptions
  if (!camera) return undefined
  const {zoom, altitude} = camera
  if (zoom) {
    if (zoom > 14) return MAX_ZOOMED_IN
    if (zoom > 12) return ZOOMED_IN
    if (zoom > 10) return ZOOM
    return zoom > 8 ? ZOOMED_OUT : MAX_ZOOMED_OUT
  }
  if (!altitude) return MAX_ZOOMED_OUT
  const height = Math.log(altitude)
  if (height < 8) return MAX_ZOOMED_IN
  if (height < 12) return ZOOMED_IN
  if (height < 13) return ZOOM
  return height < 15 ? ZOOMED_OUT : MAX_ZOOMED_OUT
}

/**
 * Creates the index of the clusterer for a single zoom. For all zooms of a large fleet, a cheap phone needs a second.
 * `at` is the place of an asset in the list. It leads to the asset as it is now, after it has moved a little.
 */
const createIndex = (assets: AssetPoint[], zoom: number, radius: number) =>
  new Supercluster<{at: number}, object>({
    minZoom: zoom,
    maxZoom: zoom < CLOSE_ZOOM ? zoom + 1 : zoom,
    minPoints: 2,
    extent: EXTENT,
    radius,
  }).load(assets.map(({geometry}, at) => ({type: 'Feature', geometry, properties: {at}})))
type Index = ReturnType<typeof createIndex>

/** Whether the list holds other assets than before, or one on the visible map has moved by more than `far` degrees. */
const hasChanged = (assets: AssetPoint[], before: AssetPoint[], bounds: Bounds, far: number) =>
  assets.length !== before.length ||
  assets.some((asset, index) => {
    const old = before[index]
    if (asset === old) return false
    if (asset.id !== old.id) return true
    const [[x, y], [oldX, oldY]] = [asset.geometry.coordinates, old.geometry.coordinates]
    const hasMoved = Math.abs(x - oldX) > far || Math.abs(y - oldY) > far
    return hasMoved && (isCoordinateInBounds(asset, bounds) || isCoordinateInBounds(old, bounds))
  })

function createCluster(
  id: string,
  coordinates: [number, number],
  count: number,
  findMembers: (cluster: AssetCluster) => AssetPoint[],
) {
  const cluster: AssetCluster = {
    type: 'Feature',
    id,
    geometry: {type: 'Point', coordinates},
    properties: {
      cluster: true,
      cluster_id: id,
      point_count: count,
      getExpansionRegion: () =>
        withRoomAround(findCenterOfVisibleAssets(findMembers(cluster))!, FEW_MACHINES),
    },
  }
  return cluster
}

/**
 * Makes a function that returns what to draw for any number of assets: single assets and clusters. It sorts them into
 * clusters only once for each zoom, until an asset on the screen has moved far. If an item looks the same after a move,
 * it stays the same object.
 */
export function createClusterer() {
  /** The assets as they were when the indexes were made. */
  let indexed: AssetPoint[] = []
  let indexes = new Map<string, Index>()
  let drawn = new Map<string, AssetCluster>()
  /** How to find the assets of a cluster. A cluster may be older than the current index, so each draw updates this. */
  const membersOf = new WeakMap<AssetCluster, () => AssetPoint[]>()
  const findMembers = (cluster: AssetCluster) => membersOf.get(cluster)!()

  function indexFor(zoom: number, radius: number) {
    const key = `${zoom} ${radius}`
    const index = indexes.get(key) ?? createIndex(indexed, zoom, radius)
    indexes.set(key, index)
    return index
  }

  function draw(assets: AssetPoint[], index: Index, found: ReturnType<Index['getClusters']>, zoom: number) {
    // Rounded to whole pixels, so that a badge stays where it is if one of its assets moves a little.
    const pixel = 360 / (EXTENT * 2 ** zoom)
    const toPixel = (degrees: number) => Math.round(degrees / pixel) * pixel
    const previous = drawn
    drawn = new Map()
    return found.map(({geometry, properties}) => {
      if (!('cluster' in properties)) return assets[properties.at]
      const {cluster_id, point_count} = properties
      const [longitude, latitude] = geometry.coordinates.map(toPixel)
      // The id contains the count, because an iPhone's marker can't shrink: another count needs another marker.
      const place = `${point_count} at ${longitude},${latitude}`
      const id = drawn.has(place) ? `${place}, another` : place
      const cluster = previous.get(id) ?? createCluster(id, [longitude, latitude], point_count, findMembers)
      membersOf.set(cluster, () =>
        index.getLeaves(cluster_id, Infinity).map(leaf => assets[leaf.properties.at]),
      )
      drawn.set(id, cluster)
      return cluster
    })
  }

  return function gather(
    assets: AssetPoint[],
    {activeBounds, activeRegion, activeCamera}: View,
    mapWidth: number,
  ): MapItem[] {
    if (!activeBounds || mapWidth === 0) return []
    const bounds = withEdges(activeBounds)
    const {northEast, southWest} = bounds
    const fullZoom = Math.log2((360 * mapWidth) / (EXTENT * activeRegion.longitudeDelta))
    const zoom = Math.max(Math.floor(fullZoom), MIN_ZOOM)
    if (hasChanged(assets, indexed, bounds, (FAR * 360) / (EXTENT * 2 ** zoom))) {
      indexed = assets
      indexes = new Map()
    }
    const find = (index: Index) =>
      index.getClusters(
        [southWest.longitude, southWest.latitude, northEast.longitude, northEast.latitude],
        zoom,
      )

    if (zoom > MAX_ZOOM) {
      const found = findMarkersInBounds(assets, bounds)
      if (found.length <= MOST_MARKERS) return found
    } else {
      const radius = getClusterRadius(activeCamera) ?? radiusOptions.MAX_ZOOMED_OUT
      const index = indexFor(zoom, radius)
      const found = find(index)
      if (found.length <= MOST_MARKERS) return draw(assets, index, found, zoom)
    }
    const crowded = indexFor(zoom, radiusOptions.MAX_ZOOMED_OUT)
    return draw(assets, crowded, find(crowded), zoom)
  }
}
