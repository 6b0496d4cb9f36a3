import type {DeviceLocation, Fix} from './location.types'
import {ERROR_CODES} from './locationErrors'

/** The browser's own record has no fields that could be copied. */
function toFix({coords, timestamp}: GeolocationPosition): Fix {
  const {latitude, longitude, accuracy, altitude, heading, speed} = coords
  return {
    coords: {latitude, longitude, accuracy, altitude, heading, speed},
    timestamp: new Date(timestamp).toISOString(),
  }
}

function reasonOf({code}: GeolocationPositionError) {
  if (code === 1) return ERROR_CODES.LOCATION_PERMISSION_DENIED
  // A computer finds its position through the network.
  return navigator.onLine ? ERROR_CODES.LOCATION_UNKNOWN : ERROR_CODES.NETWORK_ERROR
}

const watch: DeviceLocation['watch'] = (onFix, onFailure) => {
  const id = navigator.geolocation.watchPosition(
    position => onFix(toFix(position)),
    error => onFailure(reasonOf(error)),
    {enableHighAccuracy: true},
  )
  return () => navigator.geolocation.clearWatch(id)
}

export const deviceLocation: DeviceLocation = {
  // A browser asks its user by itself when a page first wants the position, and never again after a refusal.
  hasPermission: async () => (await navigator.permissions?.query({name: 'geolocation'}))?.state !== 'denied',
  requestPermission: async () => false,
  watch,

  watchInBackground(...listeners) {
    let stop: (() => void) | undefined
    // One at a time: a second watch beside the first hears nothing until the device moves.
    function follow() {
      stop?.()
      stop = document.hidden ? watch(...listeners) : undefined
    }
    follow()
    document.addEventListener('visibilitychange', follow)
    return () => {
      document.removeEventListener('visibilitychange', follow)
      stop?.()
    }
  },
}
