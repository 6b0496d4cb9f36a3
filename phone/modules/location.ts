import type {LocationObject, PermissionResponse} from 'expo-location'
import {randomUUID} from 'node:crypto'

import type {Device} from '../device'
import {NativeModule} from './expoClasses'

export const GRANTED = {
  status: 'granted' as PermissionResponse['status'],
  granted: true,
  canAskAgain: true,
  expires: 'never',
} satisfies PermissionResponse

/** Fakes the modules for positions and background tasks. The user allows the app to use the position. */
export function locationModules(device: Device) {
  const {tasks} = device
  const running = new Map<string, () => void>()
  const taskManager = Object.assign(new NativeModule(), {
    EVENT_NAME: 'TaskManager.executeTask',
    notifyTaskFinishedAsync: async (_taskName: string, {eventId}: {eventId: string}) =>
      running.get(eventId)?.(),
  })
  const findPosition = (): LocationObject => ({
    coords: {...device.place, altitude: 200, accuracy: 5, altitudeAccuracy: 3, heading: 0, speed: 0},
    timestamp: Date.now(),
  })
  const run = (taskName: string) =>
    new Promise<void>(resolve => {
      const eventId = randomUUID()
      running.set(eventId, resolve)
      const data = {locations: [findPosition()]}
      taskManager.emit(taskManager.EVENT_NAME, {data, error: null, executionInfo: {eventId, taskName}})
    })
  device.moveTo = async place => {
    device.place = place
    await Promise.all([...tasks].map(run))
  }

  return {
    ExpoTaskManager: taskManager,
    ExpoLocation: {
      hasServicesEnabledAsync: async () => true,
      getForegroundPermissionsAsync: async () => GRANTED,
      getCurrentPositionAsync: async () => findPosition(),
      watchPositionImplAsync: async () => {},
      removeWatchAsync: async () => {},
      startLocationUpdatesAsync: async (task: string) => void tasks.add(task),
      stopLocationUpdatesAsync: async (task: string) => void tasks.delete(task),
    },
  }
}
