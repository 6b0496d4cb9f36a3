import {useEffect, useState} from 'react'

import {time} from '@/utils/dates'

import type {BleDevice} from './BleDevice'
import {useBluetoothContext} from './BluetoothProvider'
import {parseSerialNumber} from './conversions'

const SCANS_FOR_MS = 30_000
const LOOKS_EVERY_MS = 10_000
// The yard's tags are all heard at once when the screen opens.
const GATHERS_FOR_MS = 200

/** A device goes on changing as it is heard. This is how it was when the screen last looked. */
const look = (device: BleDevice) => ({
  id: device.id,
  serial: device.serialNumber && parseSerialNumber(device.serialNumber, device.trackerTypeId),
  trackerTypeId: device.trackerTypeId,
  name: device.name,
  rssi: device.rssi,
  lastSeen: time(device.lastSeen),
  machineSeconds: device.cumulativeMachineSeconds,
})

export type HeardTag = ReturnType<typeof look> & {serial: string}

/** Those that say who they are, the nearest first. Some change their id from time to time: then the newest counts. */
function listTags(devices: BleDevice[]) {
  const tags = devices.map(look).filter((tag): tag is HeardTag => Boolean(tag.serial))
  return [...new Map(tags.map(tag => [tag.serial, tag])).values()].sort((a, b) => b.rssi - a.rssi)
}

/** What the phone hears while the screen is open. For the first half minute it says that more may come. */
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
    // Those that are known already are told of anew, and sent anew.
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
