import type {LatLng, Region} from '@/platform/map.types'

import type {FacetAnswer} from './records'
import type {Bounds} from './regions'

type Coordinates = [longitude: number, latitude: number]

/** One asset on the map, in the format that the clusterer needs (GeoJSON). */
export type AssetPoint = {
  type: 'Feature'
  id: number
  geometry: {type: 'Point'; coordinates: Coordinates}
  properties: {assetId: number}
}

type Place = {id: number; type: string; dir: number; lat: number; lng: number}

function parseLine(line: string): Place {
  const [id, type, dir, lng, lat] = line.split(',')
  return {id: parseInt(id, 10), type, dir: Number(dir), lng: parseFloat(lng), lat: parseFloat(lat)}
}

/** Reads the places of all assets. They arrive as one text, with a line for each asset. */
export function parseAssetsMapQuery(answer?: FacetAnswer | null) {
  const facet = answer?.assets?.facet
  if (facet?.__typename !== 'MapDataFacet') return []
  return (facet.mapData ?? '')
    .split('\n')
    .filter(line => line !== '')
    .map(parseLine)
}

/** Keeps the last place of each asset. Leaves out assets without a place; a tracker without a GPS signal reports 0. */
export const buildAssetSet = (places: Place[]) =>
  new Map(places.filter(({lat, lng}) => lat && lng).map(place => [place.id, place]))

export const getGeoJSONFromStatuses = (places: Iterable<Place>) =>
  Array.from(places, ({id, lat, lng}): AssetPoint => ({
    type: 'Feature',
    id,
    geometry: {type: 'Point', coordinates: [lng, lat]},
    properties: {assetId: id},
  }))

export const readAssetPoints = (answer?: FacetAnswer | null) =>
  getGeoJSONFromStatuses(buildAssetSet(parseAssetsMapQuery(answer)).values())

/** Moves the assets to their new places. Assets that haven't moved stay the same objects, and the order stays, too. */
export function moveAssetPoints(points: AssetPoint[], places: ReadonlyMap<number, LatLng>) {
  const hasMoved = ({id, geometry: {coordinates}}: AssetPoint) => {
    const place = places.get(id)
    return place && (place.longitude !== coordinates[0] || place.latitude !== coordinates[1])
  }
  if (!points.some(hasMoved)) return points
  return points.map(point => {
    if (!hasMoved(point)) return point
    const {longitude, latitude} = places.get(point.id)!
    return {...point, geometry: {...point.geometry, coordinates: [longitude, latitude]}} satisfies AssetPoint
  })
}

/** Whether the bounds contain this longitude. If they cross the 180° meridian, west is greater than east. */
export function isLongitudeInBounds(longitude: number, {northEast, southWest}: Bounds) {
  const [isEastOfWest, isWestOfEast] = [longitude > southWest.longitude, longitude < northEast.longitude]
  return northEast.longitude < southWest.longitude
    ? isEastOfWest || isWestOfEast
    : isEastOfWest && isWestOfEast
}

export function isCoordinateInBounds({geometry}: AssetPoint, bounds?: Bounds) {
  const [longitude, latitude] = geometry.coordinates
  return Boolean(
    bounds &&
    latitude > bounds.southWest.latitude &&
    latitude < bounds.northEast.latitude &&
    isLongitudeInBounds(longitude, bounds),
  )
}

export const findMarkersInBounds = (points: AssetPoint[], bounds?: Bounds) =>
  points.filter(point => isCoordinateInBounds(point, bounds))

function rangeOf(values: number[]) {
  let [smallest, largest] = [Infinity, -Infinity]
  for (const value of values) {
    if (value < smallest) smallest = value
    if (value > largest) largest = value
  }
  return [smallest, largest] as const
}

export const findCenterLatitude = (smallest: number, largest: number) => (smallest + largest) / 2

/** Returns the middle of a range. A range across the 180° meridian ends above 180, so the middle is converted back. */
export function findCenterLongitude(smallest: number, largest: number) {
  const center = (smallest + largest) / 2
  return center > 180 ? center - 360 : center
}

/** Returns the shortest range that contains all longitudes. From Texas to New Zealand, it crosses the Pacific. */
function rangeOfLongitudes(longitudes: number[]) {
  const direct = rangeOf(longitudes)
  if (direct[1] - direct[0] <= 180) return direct
  const overPacific = rangeOf(longitudes.map(longitude => (longitude + 360) % 360))
  return overPacific[1] - overPacific[0] < direct[1] - direct[0] ? overPacific : direct
}

/** Returns the smallest region that contains all places. */
export function findRegionOf(places: Coordinates[]): Region {
  const [south, north] = rangeOf(places.map(([, latitude]) => latitude))
  const [west, east] = rangeOfLongitudes(places.map(([longitude]) => longitude))
  return {
    latitude: findCenterLatitude(south, north),
    longitude: findCenterLongitude(west, east),
    latitudeDelta: north - south,
    longitudeDelta: east - west,
  }
}

export const findCenterOfVisibleAssets = (points: AssetPoint[]) =>
  points.length > 0 ? findRegionOf(points.map(({geometry}) => geometry.coordinates)) : undefined
