import type {Coordinates} from '@/api-types/people'

export type Place = {[Axis in keyof Coordinates]?: number | null} | null | undefined

const EARTH_RADIUS_M = 6_371_008.8
export const METERS_IN_MILE = 1609.344
const MILES_IN_METER = 0.00062137

/** Whether this is a real position. A tracker without a GPS signal reports zeros. */
export const isValidLocation = (place: Place): place is Coordinates =>
  Boolean(place?.latitude && place.longitude)

export const convertToMiles = (meters: number) => meters / METERS_IN_MILE

const toRadians = (degrees: number) => (degrees * Math.PI) / 180

/** Returns the distance along the earth's surface in whole metres, or null if one of the places is unknown. */
export function calculateDistanceFromAToB(a: Place, b: Place) {
  if (!isValidLocation(a) || !isValidLocation(b)) return null
  const [latitudeA, latitudeB] = [toRadians(a.latitude), toRadians(b.latitude)]
  const half = (difference: number) => Math.sin(difference / 2) ** 2
  const chord =
    half(latitudeB - latitudeA) +
    Math.cos(latitudeA) * Math.cos(latitudeB) * half(toRadians(b.longitude - a.longitude))
  return Math.round(2 * EARTH_RADIUS_M * Math.asin(Math.min(1, Math.sqrt(chord))))
}

/** Returns miles with two decimals, or undefined if one of the places is unknown. */
export function getDistanceInMiles(a: Place, b: Place) {
  const meters = calculateDistanceFromAToB(a, b)
  return meters === null ? undefined : Number((meters * MILES_IN_METER).toFixed(2))
}
