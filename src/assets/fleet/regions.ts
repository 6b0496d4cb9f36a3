import type {MapHandle, Region} from '@/platform/map.types'

export type Bounds = Awaited<ReturnType<MapHandle['getMapBoundaries']>>
export type Camera = Awaited<ReturnType<MapHandle['getCamera']>>

/** North America. The map shows it until assets are found. */
export const MURRICA: Region = {
  latitude: 22.14279690558908,
  latitudeDelta: 97.47952429102608,
  longitude: -96.76691552707102,
  longitudeDelta: 65.91797479679033,
}

const isBetween = (inner: number, innerDelta: number, outer: number, outerDelta: number) =>
  Math.abs(inner - outer) <= (outerDelta - innerDelta) / 2

export const isWithin = (inner: Region, outer: Region) =>
  isBetween(inner.latitude, inner.latitudeDelta, outer.latitude, outer.latitudeDelta) &&
  isBetween(inner.longitude, inner.longitudeDelta, outer.longitude, outer.longitudeDelta)

/** The size of the region that is shown around a single asset, in degrees. */
export const CLOSE_UP = 0.005

/** Widens a region, so that the outermost assets don't lie on the edge of the map. */
export function withRoomAround(
  {latitude, longitude, latitudeDelta, longitudeDelta}: Region,
  smallest = CLOSE_UP,
): Region {
  const widen = (delta: number) => Math.max(delta * 1.25, smallest)
  return {
    latitude,
    longitude,
    latitudeDelta: Math.min(widen(latitudeDelta), 180),
    longitudeDelta: Math.min(widen(longitudeDelta), 360),
  }
}

/** Widens the bounds by a tenth on each side. Badges outside the view may reach into it. */
export function withEdges({northEast, southWest}: Bounds): Bounds {
  const width = (northEast.longitude - southWest.longitude + 360) % 360 || 360
  const [x, y] = [width / 10, (northEast.latitude - southWest.latitude) / 10]
  return {
    northEast: {latitude: northEast.latitude + y, longitude: northEast.longitude + x},
    southWest: {latitude: southWest.latitude - y, longitude: southWest.longitude - x},
  }
}

/** Returns a larger region for a map whose lower part is covered. Its free upper part then shows the given region. */
export function withRoomBelow(
  region: Region,
  coveredShare: number,
  {width, height}: {width: number; height: number},
) {
  const {latitude, latitudeDelta, longitudeDelta} = region
  const heightInWidth = ((1 - coveredShare) * height) / width
  // Except at the equator, a degree of longitude is shorter than a degree of latitude.
  const upper = Math.max(latitudeDelta, longitudeDelta * heightInWidth * Math.cos((latitude * Math.PI) / 180))
  const whole = Math.min(upper / (1 - coveredShare), 180)
  return {...region, latitude: latitude - (whole - upper) / 2, latitudeDelta: whole}
}
