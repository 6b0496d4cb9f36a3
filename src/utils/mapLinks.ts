import {Platform} from 'react-native'

import {links} from '@/platform/links'

type MapProvider = 'google' | 'apple'

/** An address wins over coordinates. */
export type MapRequest = {
  address?: string | null
  latitude?: number
  longitude?: number
  zoomLevel?: number
  provider?: MapProvider
}

const GOOGLE_MAPS_SEARCH = 'https://www.google.com/maps/search/?api=1&query='
const APPLE_MAPS = 'https://maps.apple.com/'

/** The public map's search page for a position. */
export const createPositionLink = ({latitude, longitude}: MapRequest) =>
  `${GOOGLE_MAPS_SEARCH}${latitude},${longitude}`

const PROVIDERS: Record<MapProvider, (request: MapRequest) => string> = {
  google: ({address, ...position}) =>
    address ? GOOGLE_MAPS_SEARCH + encodeURIComponent(address) : createPositionLink(position),
  apple: ({address, latitude, longitude}) =>
    `${APPLE_MAPS}?${address ? `address=${encodeURIComponent(address)}` : `sll=${latitude},${longitude}`}`,
}

export const createMapLink = ({provider = 'google', zoomLevel = 15, ...request}: MapRequest) =>
  `${PROVIDERS[provider](request)}&z=${zoomLevel}`

/** Leaves the map to the system. A phone that has none shows nothing, and the user sees that. */
export async function createOpenLink(request: MapRequest) {
  const ownProvider = Platform.OS === 'ios' ? 'apple' : 'google'
  await links.openUrl(createMapLink({provider: ownProvider, ...request})).catch(() => {})
}

/** Google's map wherever the app runs: teams send each other its links. */
export const openMap = (request: MapRequest) => createOpenLink({provider: 'google', ...request})
