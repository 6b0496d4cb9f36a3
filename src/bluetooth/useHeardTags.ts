import {useEffect, useState} from 'react'

import {time} from '@/utils/dates'

import type {BleDevice} from './BleDevice'
import {useBluetoothContext} from './BluetoothProvider'
import {parseSerialNumber} from './conversions'

const SCANS_FOR_MS = 30_000
const LOOKS_EVERY_MS = 10_000
// When the screen opens, all tags of a yard are heard at once. They are shown together after this time.
const GATHERS_FOR_MS = 200

/** Copies the current values of a device for the list, because the device changes whenever it is heard. */
const toRow = (device: BleDevice) => ({
  id: device.id,
  serial: device.serialNumber && parseSerialNumber(device.serialNumber, device.trackerTypeId),
  trackerTypeId: device.trackerTypeId,
  name: device.name,
  rssi: device.rssi,
  lastSeen: time(device.lastSeen),
  machineSeconds: device.cumulativeMachineSeconds,
})

export type HeardTag = ReturnType<typeof toRow> & {serial: string}

/** Returns the tags with a known serial number, the nearest first. If a tag changes its id, the newest entry counts. */
function listTags(devices: BleDevice[]) {
  const tags = devices.map(toRow).filter((tag): tag is HeardTag => Boolean(tag.serial))
  return [...new Map(tags.map(tag => [tag.serial, tag])).values()].sort((a, b) => b.rssi - a.rssi)
}

/** Returns the tags that the phone hears. `isScanning` is true for the first 30 seconds, while more may come. */
export function useHeardTags() {
  const {bluetoothService, askAgain} = useBluetoothContext()
  const [scan, setScan] = useState({number: 1, isRunning: true})
  const [heard, setHeard] = useState({count: 0, tags: [] as HeardTag[]})

  useEffect(() => {
    const devices: BleDevice[] = []
    const lookAround = () => setHeard({count: devices.length, tags: listTags(devices)})
    let gathering: ReturnType<typeof setTimeout> | undefined

    bluetoothService?.setOnDeviceDiscovered(device => {
      devices.push(device)
      gathering ??= setTimeout(() => {
        gathering = undefined
        lookAround()
      }, GATHERS_FOR_MS)
    })
    // After this, known tags count as new: the listener above hears of them, and they are reported again.
    bluetoothService?.resetDevices()
    const looking = setInterval(lookAround, LOOKS_EVERY_MS)
    const end = setTimeout(() => setScan(({number}) => ({number, isRunning: false})), SCANS_FOR_MS)
    return () => {
      bluetoothService?.setOnDeviceDiscovered(undefined)
      clearTimeout(gathering)
      clearInterval(looking)
      clearTimeout(end)
    }
  }, [bluetoothService, scan.number])

  function restart() {
    askAgain?.()
    setHeard({count: 0, tags: []})
    setScan(({number}) => ({number: number + 1, isRunning: true}))
  }
  return {...heard, isScanning: scan.isRunning, restart}
}
