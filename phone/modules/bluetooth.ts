import type {Device} from '../device'

/** Turned on. It hears what happens nearby for as long as the app listens. */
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
