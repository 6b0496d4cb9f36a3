import type {Device} from '../device'

/** Simulates Bluetooth, which is turned on. The app receives advertisements only while it scans. */
export function bluetoothModule(device: Device) {
  const heard = new Map<string, Parameters<Device['hear']>[0]>()
  let isScanning = false
  device.hear = advertisement => {
    heard.set(advertisement.id, advertisement)
    if (isScanning) device.tell('ScanEvent', [null, advertisement])
  }
  const answerWithId = async (id: string) => ({id})
  return {
    ScanEvent: 'ScanEvent',
    StateChangeEvent: 'StateChangeEvent',
    createClient() {},
    state: async () => 'PoweredOn',
    async startDeviceScan() {
      isScanning = true
    },
    async stopDeviceScan() {
      isScanning = false
    },
    connectToDevice: answerWithId,
    cancelDeviceConnection: answerWithId,
    discoverAllServicesAndCharacteristicsForDevice: answerWithId,
    servicesForDevice: async () => [],
    readCharacteristicForDevice: async (id: string, _service: string, characteristic: string) => ({
      value: heard.get(id)?.characteristics?.[characteristic],
    }),
  }
}
