import type {Spec as OneSignal} from 'react-native-onesignal/src/NativeOneSignal'

import {ignoring} from '../fake'
import type {Device} from '../device'

type Listener = Parameters<OneSignal['onNotificationClicked']>[0]

/** The service keeps the press that has started the app until somebody listens. */
export function pushModule({pressedNotification}: Device) {
  let onPress: Listener | undefined
  const members: Partial<Record<keyof OneSignal, unknown>> = {
    ...ignoring(
      'addNotificationForegroundLifecycleListener',
      'addPermissionObserver',
      'addPushSubscriptionObserver',
      'initialize',
      'login',
      'logout',
      'onInAppMessageClicked',
      'onInAppMessageDidDismiss',
      'onInAppMessageDidDisplay',
      'onInAppMessageWillDismiss',
      'onInAppMessageWillDisplay',
      'onNotificationWillDisplay',
      'onPermissionChanged',
      'onSubscriptionChanged',
      'onUserStateChanged',
      'setAlertLevel',
      'setLogLevel',
    ),
    getOptedIn: async () => true,
    getPushSubscriptionId: async () => 'subscription-1',
    getPushSubscriptionToken: async () => 'token-1',
    hasNotificationPermission: async () => true,
    requestNotificationPermission: async () => true,
    onNotificationClicked(listener: Listener) {
      onPress = listener
    },
    addNotificationClickListener() {
      if (pressedNotification)
        setTimeout(() => onPress?.({result: {}, notification: {additionalData: pressedNotification}}))
    },
  }
  return members
}
