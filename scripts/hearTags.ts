import {SERVICE_UUIDS} from '../src/bluetooth/constants'
import {createBluetoothService} from '../src/bluetooth/createBluetoothService'
import type {Bluetooth, ScanResult} from '../src/platform/bluetooth.types'
import type {Fix} from '../src/platform/location.types'

const ADVERTISEMENTS = 10_000
const TAGS = 500

/** Makes an advertisement of a tag. Each tag counts its messages, so that each message is new to the app. */
function advertisement(number: number): ScanResult {
  const tag = number % TAGS
  const message = Buffer.from('0100000000000000000384', 'hex')
  message.writeUInt16BE(Math.floor(number / TAGS), 1)
  message.writeUInt16BE((tag + 1) * 4, 5)
  return {
    id: `tag ${tag}`,
    rssi: -70,
    serviceUUIDs: [SERVICE_UUIDS.OEMDD_GENERIC],
    serviceData: {[SERVICE_UUIDS.OEMDD_GENERIC]: message.toString('base64')},
  }
}

/** Replaces the promise of a request. It is finished at once, because the gateway sends only a few at a time. */
const ANSWERED = {catch: () => ANSWERED, finally: (end: () => void) => end()} as unknown as Promise<void>

function time(step: () => unknown) {
  const began = performance.now()
  step()
  return performance.now() - began
}

/**
 * Measures how long the Bluetooth gateway needs for 10,000 advertisements, until it sends its requests. Also measures
 * only decoding them, for comparison.
 */
export function hearTags(runs: number) {
  const heard = Array.from({length: ADVERTISEMENTS}, (_, number) => advertisement(number))
  const messages = heard.flatMap(({serviceData}) => Object.values(serviceData!))
  const times = {decoding: [] as number[], hearing: [] as number[]}
  for (let run = 0; run < runs; run++) {
    times.decoding.push(time(() => messages.forEach(message => atob(message))))

    let sent = 0
    const service = createBluetoothService({} as Bluetooth, () => {
      sent++
      return ANSWERED
    })
    const coords = {latitude: 36, longitude: -96} as Fix['coords']
    service.setCurrentLocation({coords, timestamp: new Date().toISOString()})
    times.hearing.push(time(() => heard.forEach(service.handleDevice)))
    if (sent !== TAGS) throw new Error(`${sent} of ${TAGS} tags were sent`)
  }
  return times
}
