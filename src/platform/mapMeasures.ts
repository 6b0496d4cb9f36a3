import type {Region} from './map.types'

const SMALLEST_DELTA = 0.0005

/** A single machine, or several in one place, span no degrees: the map would go as near as it can. */
export const withSpan = (region: Region): Region => ({
  ...region,
  latitudeDelta: Math.max(region.latitudeDelta, SMALLEST_DELTA),
  longitudeDelta: Math.max(region.longitudeDelta, SMALLEST_DELTA),
})

/** Around a small glyph that can be pressed. A larger one would take the presses of its neighbours. */
export const pressTarget = {
  minWidth: 32,
  minHeight: 32,
  alignItems: 'center',
  justifyContent: 'center',
} as const
