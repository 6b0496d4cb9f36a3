import {createElement, useEffect} from 'react'

import type {Analytics} from './analytics.types'

type Service = typeof import('@heap/heap-react-native-bridge').Heap

/** Undefined until `start` gets a project id. Loaded only then, because the login screen does not need it. */
let service: Promise<Service> | undefined

async function start(projectId: string) {
  const {Heap} = await import('@heap/heap-react-native-bridge')
  Heap.startRecording(projectId)
  return Heap
}

/** Calls the service in the background and ignores failures, because telemetry must never disturb a screen. */
function tell(call: (heap: Service) => unknown) {
  service?.then(call).catch(() => {})
}

/** Turns all values into texts, numbers and booleans. The service refuses a whole event if one has another type. */
const plainValues = (properties: Record<string, unknown>) =>
  Object.fromEntries(
    Object.entries(properties)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : value]),
  ) as Record<string, string | number | boolean>

export const analytics: Analytics = {
  start(projectId) {
    if (projectId) service = start(projectId)
  },
  track(eventName, properties) {
    tell(heap => heap.track(eventName, plainValues(properties)))
  },
  identify(identity) {
    tell(heap => heap.identify(identity))
  },
  addUserProperties(properties) {
    tell(heap => heap.addUserProperties(plainValues(properties)))
  },
  resetIdentity() {
    tell(heap => heap.resetIdentity())
  },
  withNavigationCapture(component, navigation) {
    return function WithNavigationCapture(props) {
      useEffect(
        () =>
          navigation.addListener('state', () => {
            const screen = navigation.getCurrentRoute()?.name
            if (screen) tell(heap => heap.trackPageview({title: screen}))
          }),
        [],
      )
      return createElement(component, props)
    }
  },
}
