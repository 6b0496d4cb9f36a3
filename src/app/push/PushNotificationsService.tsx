import {useEffect, useEffectEvent} from 'react'

import {BuildConfig} from '@/config/BuildConfig'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {logError} from '@/platform/logError'
import {push} from '@/platform/push'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {openNotification} from './openNotification'
import {setUserPushId} from './setUserPushId'

/** Sets up push notifications for the signed-in user whenever it is shown. Draws nothing. */
export function PushNotificationsService() {
  const dispatch = useAppDispatch()
  const {user_id: userId, _spoofed: isMimicry} = useAppSelector(state => state.auth.user)

  const register = useEffectEvent(async () => {
    push.setLogLevel(6, 0)
    push.setAppId(BuildConfig.oneSignalAppId)
    push.askPermission().catch(() => {})
    push.setOpenedHandler(openNotification)
    push.setForegroundHandler(notification => notification)

    const pushId = await push.getSubscriptionId()
    // The answer may take long. If another user has signed in meanwhile, they must not get this user's notifications.
    if (!pushId || KernelAuthentication.getUserId() !== userId) return
    dispatch(setUserPushId(pushId))
    // In a mimicry session, the device keeps getting the notifications of the person who holds it.
    if (userId && !isMimicry) push.setExternalUserId(String(userId))
  })

  useEffect(() => {
    register().catch(error => logError('Push notifications', {error}))
  }, [])

  return null
}

export default PushNotificationsService
