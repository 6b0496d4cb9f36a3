import Supercluster from 'supercluster'

import type {Region} from '@/platform/map.types'

import {type AssetPoint, findCenterOfVisibleAssets, findMarkersInBounds} from './assetPoints'
import type {MapState} from './mapState'
import {type Camera, withEdges, withRoomAround} from './regions'

/** Assets that would cover each other on the map, drawn as one badge. */
export type AssetCluster = {
  type: 'Feature'
  id: string
  geometry: AssetPoint['geometry']
  properties: {
    cluster: true
    cluster_id: string
    point_count: number
    /** Where its assets come apart. */
    getExpansionRegion: () => Region
  }
}
export type MapItem = AssetPoint | AssetCluster

/** What the map shows. */
type View = Pick<MapState, 'activeBounds' | 'activeRegion' | 'activeCamera'>

export const isCluster = (item: MapItem): item is AssetCluster => 'cluster' in item.properties

const EXTENT = 512
const MAX_ZOOM = 12
const OPTIONS = {minZoom: 2, maxZoom: MAX_ZOOM, minPoints: 2, extent: EXTENT}

/** More would cover each other, and make the map slow: in a yard of a thousand machines the clusters stay. */
const MOST_MARKERS = 150

/** How much of the land is shown at least when a cluster is opened, in degrees: enough to tell neighbours apart. */
const FEW_MACHINES = 0.001

export const radiusOptions = {
  MAX_ZOOMED_IN: 0.5,
  ZOOMED_IN: 10,
  ZOOM: 15,
  ZOOMED_OUT: 20,
  MAX_ZOOMED_OUT: 40,
}

/** How near assets must be to make a cluster. Some maps tell their zoom, others the height of their camera. */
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

type Options = {minZoom: number; maxZoom: number; radius: number}

/** Each asset is held by its properties: the clusterer makes everything else anew for each answer. */
const createIndex = (points: AssetPoint[], options: Options) =>
  new Supercluster<AssetPoint, object>({...OPTIONS, ...options}).load(
    points.map(point => ({type: 'Feature', geometry: point.geometry, properties: point})),
  )
type Index = ReturnType<typeof createIndex>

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
 * Tells what to draw of any number of assets. They are sorted into clusters once for each answer and radius, and
 * whatever looks the same after a move of the map or of some assets stays the same object.
 */
export function createClusterer() {
  let points: AssetPoint[] = []
  let indexes = new Map<string, Index>()
  let drawn = new Map<string, AssetCluster>()
  /** By the badge, which may have outlived the index that it came from. */
  const membersOf = new WeakMap<AssetCluster, () => AssetPoint[]>()
  const findMembers = (cluster: AssetCluster) => membersOf.get(cluster)!()

  function indexFor(options: Options) {
    const key = Object.values(options).join()
    const index = indexes.get(key) ?? createIndex(points, options)
    indexes.set(key, index)
    return index
  }

  function draw(index: Index, found: ReturnType<Index['getClusters']>, zoom: number) {
    // A badge doesn't move by less than a pixel when one of its assets does.
    const pixel = 360 / (EXTENT * 2 ** zoom)
    const toPixel = (degrees: number) => Math.round(degrees / pixel) * pixel
    const previous = drawn
    drawn = new Map()
    return found.map(({geometry, properties}) => {
      if (!('cluster' in properties)) return properties
      const {cluster_id, point_count} = properties
      const [longitude, latitude] = geometry.coordinates.map(toPixel)
      // With its count: an iPhone's marker grows with its badge but never shrinks, so another count needs another marker.
      const place = `${point_count} at ${longitude},${latitude}`
      const id = drawn.has(place) ? `${place}, another` : place
      const cluster = previous.get(id) ?? createCluster(id, [longitude, latitude], point_count, findMembers)
      membersOf.set(cluster, () => index.getLeaves(cluster_id, Infinity).map(leaf => leaf.properties))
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
    if (assets !== points) {
      points = assets
      indexes = new Map()
    }
    const bounds = withEdges(activeBounds)
    const {northEast, southWest} = bounds
    const zoom = Math.floor(Math.log2((360 * mapWidth) / (EXTENT * activeRegion.longitudeDelta)))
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
      const index = indexFor({minZoom: OPTIONS.minZoom, maxZoom: MAX_ZOOM, radius})
      const found = find(index)
      if (found.length <= MOST_MARKERS) return draw(index, found, zoom)
    }
    const crowded = indexFor({minZoom: zoom, maxZoom: zoom, radius: radiusOptions.MAX_ZOOMED_OUT})
    return draw(crowded, find(crowded), zoom)
  }
}
