import type {Spec as OneSignal} from 'react-native-onesignal/src/NativeOneSignal'

import type {Device} from '../device'
import {ignoring} from '../fake'

type Listener = Parameters<OneSignal['onNotificationClicked']>[0]

/**
 * Fakes the push service. If the user started the app by pressing a notification, the app learns this when it adds its
 * listener. As on a new phone, the app gets the id of its subscription only after a short time.
 */
export function pushModule({pressedNotification}: Device) {
  let onPress: Listener | undefined
  let onSubscription: Listener | undefined
  const members: Partial<Record<keyof OneSignal, unknown>> = {
    ...ignoring(
      'addNotificationForegroundLifecycleListener',
      'addPermissionObserver',
      'clearAllNotifications',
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
      'onUserStateChanged',
      'setAlertLevel',
      'setLogLevel',
    ),
    getOptedIn: async () => true,
    getPushSubscriptionId: async () => null,
    getPushSubscriptionToken: async () => null,
    hasNotificationPermission: async () => true,
    requestNotificationPermission: async () => true,
    onNotificationClicked(listener: Listener) {
      onPress = listener
    },
    onSubscriptionChanged(listener: Listener) {
      onSubscription = listener
    },
    addPushSubscriptionObserver() {
      setTimeout(() => onSubscription?.({previous: {}, current: {id: 'subscription-1'}}), 100)
    },
    addNotificationClickListener() {
      if (pressedNotification)
        setTimeout(() => onPress?.({result: {}, notification: {additionalData: pressedNotification}}))
    },
  }
  return members
}
