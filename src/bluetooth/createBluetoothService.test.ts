import type {Bluetooth, BluetoothState, ScanResult} from '@/platform/bluetooth.types'
import type {Fix} from '@/platform/location.types'

import type {BleDevice} from './BleDevice'
import {SERVICE_UUIDS} from './constants'
import {createBluetoothService} from './createBluetoothService'

const MINUTE = 60_000

const TRACKER: ScanResult = {
  id: 'AA:BB:CC:DD:EE:FF',
  rssi: -70,
  serviceData: {[SERVICE_UUIDS.OEMDD_GENERIC]: 'AZAAwAABMQAAA4Q='},
}
const BEACON: ScanResult = {...TRACKER, serviceData: {[SERVICE_UUIDS.WGX_IBEACON]: 'AQID'}}

function setUp(device: Partial<Bluetooth> = {}) {
  let tellState = (_: BluetoothState) => {}
  const endWatch = jest.fn()
  const central = {
    hidesAddresses: false,
    requestPermission: async () => true,
    watchState(onState: typeof tellState) {
      tellState = onState
      return endWatch
    },
    startScan: jest.fn(),
    stopScan: jest.fn(),
    read: jest.fn(async () => 'ESIzRFVmd4g='),
    ...device,
  }
  const send = jest.fn(async (_serial: string, _payload: object) => {})
  const service = createBluetoothService(central, send)
  const standAt = (latitude: number, age = 0, accuracy = 5) =>
    service.setCurrentLocation({
      coords: {latitude, longitude: -96, accuracy},
      timestamp: new Date(Date.now() - age).toISOString(),
    } as Fix)
  /** Waits, lets the service hear a tag, and returns how many reports were sent in total. */
  async function hear(result: ScanResult, afterMs = 0) {
    await jest.advanceTimersByTimeAsync(afterMs)
    service.handleDevice(result)
    await jest.advanceTimersByTimeAsync(0)
    return send.mock.calls.length
  }
  return {
    central,
    send,
    service,
    standAt,
    hear,
    endWatch,
    tellState: (state: BluetoothState) => tellState(state),
  }
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

it('reports a tag at most once in five minutes', async () => {
  const {hear, standAt} = setUp()
  standAt(36)
  expect(await hear(TRACKER)).toBe(1)
  standAt(36, -MINUTE)
  expect(await hear(TRACKER, 5 * MINUTE)).toBe(1)
  expect(await hear(TRACKER, 1)).toBe(2)
})

it('reports a tag only once the phone has a recent and precise position', async () => {
  const {hear, standAt, send} = setUp()
  expect(await hear(TRACKER)).toBe(0)
  standAt(35, 5 * MINUTE)
  expect(await hear(TRACKER)).toBe(0)
  standAt(35, 0, 4000)
  expect(await hear(TRACKER)).toBe(0)
  standAt(36, 5 * MINUTE - 1)
  expect(await hear(TRACKER)).toBe(1)
  expect(send).toHaveBeenLastCalledWith(
    'OEMDD-BT-NODE-305',
    expect.objectContaining({latitude: 36, longitude: -96}),
  )
})

it('stops reporting a tag that the server does not know, until the devices are reset', async () => {
  const {hear, standAt, send, service} = setUp()
  const discovered: string[] = []
  service.setOnDeviceDiscovered(({id}) => discovered.push(id))
  send.mockRejectedValueOnce(new Error('Tracker not found in our system'))
  standAt(36)
  await hear(TRACKER)
  standAt(36, -60 * MINUTE)
  expect(await hear(TRACKER, 60 * MINUTE)).toBe(1)
  service.resetDevices()
  expect(await hear(TRACKER)).toBe(2)
  expect(discovered).toEqual([TRACKER.id, TRACKER.id])
})

it('sends at most two reports at a time, each with the position where the tag was heard', async () => {
  const {hear, standAt, send} = setUp()
  let answer = () => {}
  send
    .mockReturnValueOnce(new Promise(resolve => (answer = resolve)))
    .mockReturnValueOnce(new Promise(() => {}))
  standAt(36)
  for (const id of ['1', '2', '3']) await hear({...TRACKER, id})
  expect(send).toHaveBeenCalledTimes(2)
  standAt(37) // the third tag was heard before this move, so its report must contain the old place
  answer()
  await jest.advanceTimersByTimeAsync(0)
  expect(send).toHaveBeenCalledTimes(3)
  expect(send.mock.lastCall?.[1]).toMatchObject({latitude: 36})
})

it.each([
  ['its id', {}, [1, 1], TRACKER.id],
  ['the address that is read from it', {hidesAddresses: true}, [1, 1], '66:55:44:33:22:11'],
  ['no answer', {hidesAddresses: true, read: () => Promise.reject(new Error('Out of range'))}, [0, 0], ''],
])('finds the serial number of an iBeacon: %s', async (_, device, sent, serialNumber) => {
  const {hear, standAt, service} = setUp(device)
  let beacon: BleDevice | undefined
  service.setOnDeviceDiscovered(found => (beacon = found))
  standAt(36)
  expect([await hear(BEACON), await hear(BEACON)]).toEqual(sent)
  expect(beacon?.serialNumber).toBe(serialNumber)
})

it('connects to at most three iBeacons at a time, and to no more after scanning has stopped', async () => {
  const read = jest.fn<Promise<string>, [string]>(() => new Promise(resolve => setTimeout(resolve, 1000, '')))
  const {hear, service} = setUp({hidesAddresses: true, read})
  for (const id of ['1', '2', '3', '4', '5']) await hear({...BEACON, id})
  expect(read).toHaveBeenCalledTimes(3)
  await jest.advanceTimersByTimeAsync(1000)
  expect(read).toHaveBeenCalledTimes(5)

  for (const id of ['6', '7']) await hear({...BEACON, id})
  service.stopScanning()
  await jest.advanceTimersByTimeAsync(5000)
  expect(read.mock.calls.map(([id]) => id)).toEqual(['1', '2', '3', '4', '5', '6'])
})

it('restarts the scan every five minutes while Bluetooth is on, until scanning is stopped', async () => {
  const {central, service, tellState, endWatch} = setUp()
  const problems: (string | undefined)[] = []
  service.startScanning(problem => problems.push(problem))
  tellState('PoweredOff')
  await jest.advanceTimersByTimeAsync(5 * MINUTE)
  expect(central.startScan).not.toHaveBeenCalled()

  tellState('PoweredOn')
  await jest.advanceTimersByTimeAsync(5 * MINUTE)
  expect(central.startScan).toHaveBeenCalledTimes(2)
  expect(problems).toEqual([expect.stringContaining('turned off'), undefined])

  service.stopScanning()
  await jest.advanceTimersByTimeAsync(60 * MINUTE)
  expect(central.startScan).toHaveBeenCalledTimes(2)
  expect(central.stopScan).toHaveBeenCalledTimes(1)
  expect(endWatch).toHaveBeenCalledTimes(1)
})

it('restarts an older scan when a new position arrives, but not while Bluetooth is off', async () => {
  const {central, service, standAt, tellState} = setUp()
  /** Waits, reports a new position, and returns how many scans there were in total. */
  async function scansAfter(ms: number) {
    await jest.advanceTimersByTimeAsync(ms)
    standAt(36)
    return jest.mocked(central.startScan).mock.calls.length
  }
  service.startScanning(() => {})
  tellState('PoweredOn')
  expect([await scansAfter(30_000), await scansAfter(30_000), await scansAfter(30_000)]).toEqual([1, 2, 2])

  tellState('PoweredOff')
  expect(central.stopScan).toHaveBeenCalledTimes(1)
  expect(await scansAfter(MINUTE)).toBe(2)

  tellState('PoweredOn')
  service.stopScanning()
  expect(await scansAfter(MINUTE)).toBe(3)
})
