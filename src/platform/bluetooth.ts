import {AppState, PermissionsAndroid, Platform} from 'react-native'
import {BleManager, ScanMode} from 'react-native-ble-plx'

import {askInTurn} from './askInTurn'
import type {Bluetooth, ScanResult} from './bluetooth.types'
import {deviceLocation} from './location'
import {logError} from './logError'

const CONNECT_WITHIN_MS = 10_000
// Android lets an app begin five scans in half a minute, and after that none.
const STAY_FOR_MS = 15_000

type OnResult = (result: ScanResult) => void

let manager: BleManager | undefined
/** An iPhone asks its user as soon as there is one. */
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
    // Android 12 ignores the question about the precise position without the other.
    PERMISSIONS.ACCESS_FINE_LOCATION,
    PERMISSIONS.ACCESS_COARSE_LOCATION,
  ])
  return Object.values(answers).every(answer => answer === RESULTS.GRANTED)
}

function endScan() {
  manager?.stopDeviceScan().catch(() => {})
}

function scan(serviceUUIDs: string[] | null, scanMode: ScanMode, onResult: OnResult) {
  // A second scan beside the first would report everything twice.
  endScan()
  getManager()
    .startDeviceScan(serviceUUIDs, {allowDuplicates: true, scanMode}, (error, result) => {
      if (error) logError('Bluetooth scan', {error})
      if (result) onResult(result)
    })
    .catch(error => logError('Bluetooth scan', {error}))
}

/**
 * Once its screen is off, Android reports only what it was asked for by name. That leaves out tags that name their
 * service only with its data: so in front, all is heard.
 */
function scanOnAndroid(serviceUUIDs: string[], onResult: OnResult) {
  let isBehind: boolean
  let begunAt: number
  let timer: ReturnType<typeof setTimeout> | undefined

  function begin() {
    isBehind = AppState.currentState === 'background'
    begunAt = Date.now()
    // In a pocket the phone has to last all day.
    if (isBehind) scan(serviceUUIDs, ScanMode.Balanced, onResult)
    else scan(null, ScanMode.LowLatency, onResult)
  }

  begin()
  const changes = AppState.addEventListener('change', state => {
    clearTimeout(timer)
    if (isBehind === (state === 'background')) return
    // This can't wait: behind other apps no timer runs.
    if (state === 'background') begin()
    else timer = setTimeout(begin, begunAt + STAY_FOR_MS - Date.now())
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
    // The app asks for the position as it starts, once it knows this. That question comes first.
    await deviceLocation.hasPermission().catch(() => {})
    return askInTurn(Platform.OS === 'android' ? askOnAndroid : async () => true).catch(() => false)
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
