import {logError} from '@/platform/logError'

import {sendHeapEvent, type EventProperties} from './relay'
import {NOT_STARTED} from './tallibarEnvironment'

/** Sends one analytics event. It never throws: if the relay isn't running, the event is dropped. */
export function heapEvent(name: string, properties?: EventProperties) {
  try {
    sendHeapEvent(name, properties)
  } catch (error) {
    if (error instanceof Error && error.message !== NOT_STARTED) {
      logError('Heap Analytics Error', {context: error})
    }
  }
}
