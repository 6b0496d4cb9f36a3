import {Platform} from 'react-native'

import {links} from '@/platform/links'

type MapProvider = 'google' | 'apple'

/** What the map shows. If there is an address, the coordinates are ignored. */
export type MapRequest = {
  address?: string | null
  latitude?: number
  longitude?: number
  zoomLevel?: number
  provider?: MapProvider
}

const GOOGLE_MAPS_SEARCH = 'https://www.google.com/maps/search/?api=1&query='
const APPLE_MAPS = 'https://maps.apple.com/'

/** Returns a link to the search page of Google's map for a position. */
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

/** Opens a map outside the app. It ignores a failure, because the user sees that no map has opened. */
export async function createOpenLink(request: MapRequest) {
  const ownProvider = Platform.OS === 'ios' ? 'apple' : 'google'
  await links.openUrl(createMapLink({provider: ownProvider, ...request})).catch(() => {})
}

/** Opens Google's map on every device, because teams send each other its links. */
export const openMap = (request: MapRequest) => createOpenLink({provider: 'google', ...request})
