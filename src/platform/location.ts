import * as Location from 'expo-location'
import {defineTask} from 'expo-task-manager'
import {AppState} from 'react-native'

import {logError} from '@/app/config/logError'

import type {DeviceLocation, Fix} from './location.types'
import {endInTime, ERROR_CODES, LocationError} from './LocationError'

const PRECISE = {accuracy: Location.Accuracy.High, mayShowUserSettingsDialog: false}
const BACKGROUND_TASK = 'location'

const toFix = ({coords, timestamp}: Location.LocationObject): Fix => ({
  coords,
  timestamp: new Date(timestamp).toISOString(),
})

/** By the codes under which the two systems report their failures. */
const REASONS: [code: RegExp, reason: ERROR_CODES][] = [
  [/UNAUTHORIZED|DENIED|DISABLED/, ERROR_CODES.LOCATION_PERMISSION_DENIED],
  [/CANCEL/, ERROR_CODES.LOCATION_REQUEST_CANCELLED],
]

function toLocationError(error: unknown) {
  if (error instanceof LocationError) return error
  const {code = ''} = error as {code?: string}
  return new LocationError(
    REASONS.find(([pattern]) => pattern.test(code))?.[1] ?? ERROR_CODES.LOCATION_UNKNOWN,
  )
}

const isUsable = async ({granted}: Location.LocationPermissionResponse) =>
  granted && (await Location.hasServicesEnabledAsync())

let reportFromBackground: ((fix: Fix | null) => void) | undefined

defineTask<{locations?: Location.LocationObject[]}>(BACKGROUND_TASK, async ({data, error}) => {
  // A phone keeps the task of an app that was ended, and starts it again with the app.
  if (!reportFromBackground) return Location.stopLocationUpdatesAsync(BACKGROUND_TASK)
  const latest = data?.locations?.at(-1)
  reportFromBackground(latest && !error ? toFix(latest) : null)
})

const startInBackground = () =>
  Location.startLocationUpdatesAsync(BACKGROUND_TASK, {
    ...PRECISE,
    distanceInterval: 0,
    timeInterval: 30_000,
    deferredUpdatesInterval: 60_000,
    pausesUpdatesAutomatically: false,
    showsBackgroundLocationIndicator: true,
    foregroundService: {
      notificationTitle: 'Location is being used to track nearby Assets.',
      notificationBody: 'Your position is recorded while you are clocked in.',
      killServiceOnDestroy: true,
    },
  }).catch(error => logError('Location in the background', {error}))

export const deviceLocation: DeviceLocation = {
  hasPermission: async () => isUsable(await Location.getForegroundPermissionsAsync()),
  requestPermission: async () => isUsable(await Location.requestForegroundPermissionsAsync()),

  async getPosition() {
    try {
      return toFix(await endInTime(Location.getCurrentPositionAsync(PRECISE)))
    } catch (error) {
      throw toLocationError(error)
    }
  },

  watch(onFix) {
    const options = {...PRECISE, distanceInterval: 50}
    // Whoever watches asks for the position too, and learns from that why there is none.
    const watching = Location.watchPositionAsync(options, fix => onFix(toFix(fix))).catch(() => undefined)
    return () => void watching.then(watch => watch?.remove())
  },

  watchInBackground(onFix) {
    reportFromBackground = onFix
    void startInBackground()
    // Android refuses to start it while another app is in front.
    const returns = AppState.addEventListener('change', state => {
      if (state === 'active') void startInBackground()
    })
    return () => {
      reportFromBackground = undefined
      returns.remove()
      Location.stopLocationUpdatesAsync(BACKGROUND_TASK).catch(() => {})
    }
  },
}
