import {randomUUID} from 'node:crypto'

import type {LocationObject, PermissionResponse} from 'expo-location'

import type {Device} from '../device'
import {NativeModule} from './expoClasses'

export const GRANTED = {
  status: 'granted' as PermissionResponse['status'],
  granted: true,
  canAskAgain: true,
  expires: 'never',
} satisfies PermissionResponse

const findPosition = (): LocationObject => ({
  coords: {
    latitude: 36.18,
    longitude: -95.92,
    altitude: 200,
    accuracy: 5,
    altitudeAccuracy: 3,
    heading: 0,
    speed: 0,
  },
  timestamp: Date.now(),
})

/** The phone is in the yard. Whoever has it lets the app know. */
export function locationModules(device: Device) {
  const {tasks} = device
  const taskManager = Object.assign(new NativeModule(), {
    EVENT_NAME: 'TaskManager.executeTask',
    notifyTaskFinishedAsync: async () => {},
  })
  device.reportPosition = () =>
    tasks.forEach(taskName =>
      taskManager.emit(taskManager.EVENT_NAME, {
        data: {locations: [findPosition()]},
        error: null,
        executionInfo: {eventId: randomUUID(), taskName},
      }),
    )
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
