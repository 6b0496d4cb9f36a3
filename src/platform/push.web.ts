import {ask, hasLocalPlatform, record} from './localPlatform'
import type {Push, PushNotification} from './push.types'

/** Makes the function that sets a handler. In a browser, notifications arrive as events of the window. */
function createHandler(eventName: string) {
  let current: ((notification: PushNotification) => unknown) | undefined
  window.addEventListener(eventName, event => current?.((event as CustomEvent<PushNotification>).detail))
  return (handler: typeof current) => {
    current = handler
  }
}

export const push: Push = {
  setLogLevel: (console, alert) => record('push', 'setLogLevel', console, alert),
  setAppId: appId => record('push', 'setAppId', appId),
  async askPermission() {
    record('push', 'askPermission')
    return hasLocalPlatform
  },
  setOpenedHandler: createHandler('ambrel:notification-opened'),
  setForegroundHandler: createHandler('ambrel:notification-received'),
  getSubscriptionId: async () => (await ask<{id?: string}>('/push/subscription'))?.id,
  setExternalUserId: userId => record('push', 'setExternalUserId', userId),
  removeExternalUserId: () => record('push', 'removeExternalUserId'),
}
