import type {
  NotificationClickEvent,
  NotificationWillDisplayEvent,
  OneSignal,
  PushSubscriptionChangedState,
} from 'react-native-onesignal'

import type {Push, PushNotification} from './push.types'

type Service = typeof OneSignal

/** Undefined until `setAppId` gets an app id. Loaded only then, so that it does not delay the start of the app. */
let service: Promise<Service> | undefined
let startedFor: string | undefined
let logLevels: [console: number, alert: number] = [0, 0]
let onOpened: ((notification: PushNotification) => void) | undefined
let onForeground: ((notification: PushNotification) => PushNotification) | undefined

async function start(appId: string) {
  const sdk = await import('react-native-onesignal')
  sdk.OneSignal.Debug.setLogLevel(logLevels[0])
  sdk.OneSignal.Debug.setAlertLevel(logLevels[1])
  sdk.OneSignal.initialize(appId)
  return sdk.OneSignal
}

/** Calls the service as soon as it runs. A failed start is ignored here, because `getSubscriptionId` reports it. */
function tell(call: (oneSignal: Service) => unknown) {
  service?.then(call).catch(() => {})
}

/** Waits until this device has a subscription id. On a new phone, the service needs a few seconds to create it. */
async function findSubscriptionId({User: {pushSubscription}}: Service) {
  let stop = () => {}
  const created = new Promise<string>(resolve => {
    const take = ({current: {id}}: PushSubscriptionChangedState) => id && resolve(id)
    pushSubscription.addEventListener('change', take)
    stop = () => pushSubscription.removeEventListener('change', take)
  })
  try {
    return (await pushSubscription.getIdAsync()) || (await created)
  } finally {
    stop()
  }
}

export const push: Push = {
  setLogLevel(console, alert) {
    logLevels = [console, alert]
  },
  setAppId(appId) {
    if (!appId || appId === startedFor) return
    startedFor = appId
    service = start(appId)
  },
  askPermission: async () => (await service)?.Notifications.requestPermission(false) ?? false,
  setOpenedHandler(handler) {
    // Add this listener only when there is a handler. If a press on a notification has started the app, the service
    // keeps that press until there is a listener.
    if (!onOpened)
      tell(({Notifications}) =>
        Notifications.addEventListener('click', ({notification}: NotificationClickEvent) =>
          onOpened?.({...notification}),
        ),
      )
    onOpened = handler
  },
  setForegroundHandler(handler) {
    if (!onForeground)
      tell(({Notifications}) =>
        Notifications.addEventListener('foregroundWillDisplay', (event: NotificationWillDisplayEvent) => {
          onForeground?.({...event.getNotification()})
        }),
      )
    onForeground = handler
  },
  getSubscriptionId: async () => service && findSubscriptionId(await service),
  setExternalUserId(userId) {
    tell(({login}) => login(userId))
  },
  removeExternalUserId() {
    tell(({logout, Notifications}) => {
      logout()
      Notifications.clearAll()
    })
  },
}
