import {AppState, PermissionsAndroid, Platform} from 'react-native'
import {BleManager, ScanMode} from 'react-native-ble-plx'

import type {Bluetooth, ScanResult} from './bluetooth.types'
import {deviceLocation, isWatchedInBackground} from './location'
import {logError} from './logError'
import {queuePermissionRequest} from './queuePermissionRequest'

const CONNECT_WITHIN_MS = 10_000
// Android lets an app start at most five scans in half a minute.
const STAY_FOR_MS = 15_000

type OnResult = (result: ScanResult) => void

let manager: BleManager | undefined
/** Makes the manager only when it is needed, because an iPhone then asks the user for the Bluetooth permission. */
const getManager = () => (manager ??= new BleManager())

const {PERMISSIONS, RESULTS} = PermissionsAndroid

async function askOnAndroid() {
  if (Number(Platform.Version) < 31) {
    const answer = await PermissionsAndroid.request(PERMISSIONS.ACCESS_FINE_LOCATION, {
      title: 'Location Permission',
      message: 'Bluetooth Low Energy requires Location',
      buttonNeutral: 'Ask Later',
      buttonNegative: 'Cancel',
      buttonPositive: 'OK',
    })
    return answer === RESULTS.GRANTED
  }
  const answers = await PermissionsAndroid.requestMultiple([
    PERMISSIONS.BLUETOOTH_CONNECT,
    PERMISSIONS.BLUETOOTH_SCAN,
    // Android 12 ignores a request for the precise position unless the app also requests the approximate one.
    PERMISSIONS.ACCESS_FINE_LOCATION,
    PERMISSIONS.ACCESS_COARSE_LOCATION,
  ])
  return Object.values(answers).every(answer => answer === RESULTS.GRANTED)
}

function endScan() {
  manager?.stopDeviceScan().catch(() => {})
}

function scan(serviceUUIDs: string[] | null, scanMode: ScanMode, onResult: OnResult) {
  // Two scans at the same time would report everything twice.
  endScan()
  getManager()
    .startDeviceScan(serviceUUIDs, {allowDuplicates: true, scanMode}, (error, result) => {
      if (error) logError('Bluetooth scan', {error})
      if (result) onResult(result)
    })
    .catch(error => logError('Bluetooth scan', {error}))
}

/**
 * Scans for tags and follows the state of the app. While the phone's screen is off, Android reports only devices with
 * the services in `serviceUUIDs`. This misses tags that name their service only in their service data, so the scan in
 * the foreground reports all devices. Returns a function that stops following the app.
 */
function scanOnAndroid(serviceUUIDs: string[], onResult: OnResult) {
  let isBehind: boolean
  let begunAt = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  function begin() {
    isBehind = AppState.currentState === 'background'
    // Android would keep the results for the frozen app, and end the app when they become too many.
    if (isBehind && !isWatchedInBackground()) return endScan()
    begunAt = Date.now()
    // Save the battery in the background, because it has to last all day.
    if (isBehind) scan(serviceUUIDs, ScanMode.Balanced, onResult)
    else scan(null, ScanMode.LowLatency, onResult)
  }

  begin()
  const changes = AppState.addEventListener('change', state => {
    clearTimeout(timer)
    if (state !== 'background') {
      if (isBehind) timer = setTimeout(begin, begunAt + STAY_FOR_MS - Date.now())
    } else if (!isBehind || !isWatchedInBackground()) {
      begin() // at once, because timers don't run in the background
    }
  })
  return () => {
    clearTimeout(timer)
    changes.remove()
  }
}

let unfollowApp = () => {}

export const bluetooth: Bluetooth = {
  hidesAddresses: Platform.OS === 'ios',

  async requestPermission() {
    // When the app starts, it asks for the position after `hasPermission`. Wait here, so that this question comes
    // first.
    await deviceLocation.hasPermission().catch(() => {})
    return queuePermissionRequest(Platform.OS === 'android' ? askOnAndroid : async () => true).catch(
      () => false,
    )
  },

  watchState(onState) {
    const subscription = getManager().onStateChange(onState, true)
    return () => subscription.remove()
  },

  startScan(serviceUUIDs, onResult) {
    unfollowApp()
    if (Platform.OS === 'android') unfollowApp = scanOnAndroid(serviceUUIDs, onResult)
    else scan(serviceUUIDs, ScanMode.LowLatency, onResult)
  },
  stopScan() {
    unfollowApp()
    endScan()
  },

  async read(deviceId, serviceUUID, characteristicUUID) {
    const central = getManager()
    try {
      await central.connectToDevice(deviceId, {timeout: CONNECT_WITHIN_MS})
      await central.discoverAllServicesAndCharacteristicsForDevice(deviceId)
      return (await central.readCharacteristicForDevice(deviceId, serviceUUID, characteristicUUID)).value
    } finally {
      await central.cancelDeviceConnection(deviceId).catch(() => {})
    }
  },
}
