import type {DeviceLocation, Fix} from './location.types'
import {ERROR_CODES} from './locationErrors'

/** Copies the values one by one, because the fields of the browser's own object can't be copied together. */
function toFix({coords, timestamp}: GeolocationPosition): Fix {
  const {latitude, longitude, accuracy, altitude, heading, speed} = coords
  return {
    coords: {latitude, longitude, accuracy, altitude, heading, speed},
    timestamp: new Date(timestamp).toISOString(),
  }
}

function reasonOf({code}: GeolocationPositionError) {
  if (code === 1) return ERROR_CODES.LOCATION_PERMISSION_DENIED
  // A computer needs the network to find its position.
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
  // The browser itself asks the user when the page first needs the position. After a refusal, it never asks again.
  hasPermission: async () => (await navigator.permissions?.query({name: 'geolocation'}))?.state !== 'denied',
  requestPermission: async () => false,
  watch,

  watchInBackground(...listeners) {
    let stop: (() => void) | undefined
    // Run only one watch at a time. A second one gets no position until the device moves.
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
