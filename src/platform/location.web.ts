import type {DeviceLocation, Fix} from './location.types'
import {endInTime, ERROR_CODES, LocationError} from './LocationError'

const PRECISE = {enableHighAccuracy: true}

/** The browser's own record has no fields that could be copied. */
function toFix({coords, timestamp}: GeolocationPosition): Fix {
  const {latitude, longitude, accuracy, altitude, heading, speed} = coords
  return {
    coords: {latitude, longitude, accuracy, altitude, heading, speed},
    timestamp: new Date(timestamp).toISOString(),
  }
}

function toLocationError({code}: GeolocationPositionError) {
  if (code === 1) return new LocationError(ERROR_CODES.LOCATION_PERMISSION_DENIED)
  // A computer finds its position through the network.
  return new LocationError(navigator.onLine ? ERROR_CODES.LOCATION_UNKNOWN : ERROR_CODES.NETWORK_ERROR)
}

const watch = (onFix: (fix: Fix) => void) => {
  const id = navigator.geolocation.watchPosition(position => onFix(toFix(position)), undefined, PRECISE)
  return () => navigator.geolocation.clearWatch(id)
}

export const deviceLocation: DeviceLocation = {
  // A browser asks its user by itself when a page first wants the position, and never again after a refusal.
  hasPermission: async () => (await navigator.permissions?.query({name: 'geolocation'}))?.state !== 'denied',
  requestPermission: async () => false,

  getPosition: () =>
    endInTime(
      new Promise((resolve, reject) =>
        navigator.geolocation.getCurrentPosition(
          position => resolve(toFix(position)),
          error => reject(toLocationError(error)),
          PRECISE,
        ),
      ),
    ),

  watch,
  watchInBackground: watch,
}
