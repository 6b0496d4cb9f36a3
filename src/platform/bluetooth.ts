import {PermissionsAndroid, Platform} from 'react-native'
import {BleManager, ScanMode} from 'react-native-ble-plx'

import {askInTurn} from './askInTurn'
import type {Bluetooth} from './bluetooth.types'
import {deviceLocation} from './location'
import {logError} from './logError'

const CONNECT_WITHIN_MS = 10_000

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

function stopScan() {
  manager?.stopDeviceScan().catch(() => {})
}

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
    // A second scan beside the first would report everything twice.
    stopScan()
    getManager()
      .startDeviceScan(
        // Android would miss tags that name their service only with its data.
        Platform.OS === 'ios' ? serviceUUIDs : null,
        {allowDuplicates: true, scanMode: ScanMode.LowLatency},
        (error, result) => {
          if (error) logError('Bluetooth scan', {error})
          if (result) onResult(result)
        },
      )
      .catch(error => logError('Bluetooth scan', {error}))
  },
  stopScan,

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
