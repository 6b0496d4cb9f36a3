import * as Location from 'expo-location'
import {defineTask} from 'expo-task-manager'
import {AppState} from 'react-native'

import {logError} from '@/platform/logError'

import type {DeviceLocation, Fix} from './location.types'
import {ERROR_CODES} from './locationErrors'
import {queuePermissionRequest} from './queuePermissionRequest'

const PRECISE = {accuracy: Location.Accuracy.High, mayShowUserSettingsDialog: false}
const BACKGROUND_TASK = 'location'
const TRY_AGAIN_AFTER_MS = 10_000

const toFix = ({coords, timestamp}: Location.LocationObject): Fix => ({
  coords,
  timestamp: new Date(timestamp).toISOString(),
})

/** The reason that belongs to each failure code of Android and iPhones. */
const REASONS: [code: RegExp, reason: ERROR_CODES][] = [
  [/UNAUTHORIZED|DENIED|DISABLED/, ERROR_CODES.LOCATION_PERMISSION_DENIED],
  [/CANCEL/, ERROR_CODES.LOCATION_REQUEST_CANCELLED],
]

const reasonOf = ({code = ''}: {code?: string}) =>
  REASONS.find(([pattern]) => pattern.test(code))?.[1] ?? ERROR_CODES.LOCATION_UNKNOWN

const isUsable = async ({granted}: Location.LocationPermissionResponse) =>
  granted && (await Location.hasServicesEnabledAsync())

let background: Parameters<DeviceLocation['watchInBackground']> | undefined

/** Whether the position is also reported in the background. Only then does Android let the app go on there. */
export const isWatchedInBackground = () => background !== undefined

defineTask<{locations?: Location.LocationObject[]}>(BACKGROUND_TASK, async ({data, error}) => {
  // If the app was ended, the phone keeps its task and starts the task again with the app. So stop it here.
  if (!background) return Location.stopLocationUpdatesAsync(BACKGROUND_TASK)
  if (AppState.currentState !== 'background') return
  const [onFix, onFailure] = background
  const latest = data?.locations?.at(-1)
  if (latest && !error) onFix(toFix(latest))
  else onFailure(ERROR_CODES.LOCATION_UNKNOWN)
  // In the background, Android runs timers only during a task. Let them run now: they also end unanswered requests.
  await new Promise(resolve => setTimeout(resolve))
})

let retry: ReturnType<typeof setTimeout> | undefined

async function startInBackground() {
  clearTimeout(retry)
  const isLocationOn = await Location.hasServicesEnabledAsync()
  if (!background) return
  if (!isLocationOn) {
    // If this started now, Android would not find the position even once the location is switched on.
    retry = setTimeout(startInBackground, TRY_AGAIN_AFTER_MS)
    return
  }
  await Location.startLocationUpdatesAsync(BACKGROUND_TASK, {
    ...PRECISE,
    distanceInterval: 0,
    // Android looks for a position once a minute. An iPhone always looks, but reports less often.
    timeInterval: 60_000,
    deferredUpdatesInterval: 50_000,
    pausesUpdatesAutomatically: false,
    showsBackgroundLocationIndicator: true,
    foregroundService: {
      notificationTitle: 'Location is being used to track nearby Assets.',
      notificationBody: 'Your location is recorded while you are clocked in.',
      killServiceOnDestroy: true,
    },
  }).catch(error => logError('Location in the background', {error}))
}

export const deviceLocation: DeviceLocation = {
  hasPermission: async () => isUsable(await Location.getForegroundPermissionsAsync()),
  requestPermission: () =>
    queuePermissionRequest(async () => isUsable(await Location.requestForegroundPermissionsAsync())),

  watch(onFix, onFailure) {
    let hasFix = false
    function take(fix: Location.LocationObject) {
      hasFix = true
      onFix(toFix(fix))
    }
    // Ask for the current position, too: if the phone does not move, the watch alone reports an old position.
    Location.getCurrentPositionAsync(PRECISE).then(take, error => {
      if (!hasFix) onFailure(reasonOf(error))
    })
    const watching = Location.watchPositionAsync({...PRECISE, distanceInterval: 50}, take).catch(
      () => undefined,
    )
    return () => void watching.then(watch => watch?.remove())
  },

  watchInBackground(...listeners) {
    background = listeners
    void startInBackground()
    // Android refuses to start this while another app is in the foreground, so try again when the user returns.
    const returns = AppState.addEventListener('change', state => {
      if (state === 'active') void startInBackground()
    })
    return () => {
      background = undefined
      returns.remove()
      Location.stopLocationUpdatesAsync(BACKGROUND_TASK).catch(() => {})
    }
  },
}
