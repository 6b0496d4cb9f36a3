import {hasError} from '@/api/request/stream'
import {UserPublishers} from '@/api/resources/users'
import type {AuthUser} from '@/api-types/people'
import {logError} from '@/platform/logError'
import {authSetUser} from '@/store/auth'
import type {AppThunk} from '@/store/hooks'

/**
 * Tells the platform to which device it should send the user's notifications. A failure is only logged: the user hasn't
 * asked for this, and the dashboard tries again each time it is shown.
 */
export const setUserPushId =
  (pushId: string): AppThunk =>
  (dispatch, getState) => {
    const {user} = getState().auth
    if (!pushId || !user.user_id || user._spoofed || user.read_only) return
    if (user.ambrel_device_push_id === pushId) return

    UserPublishers.update(user.user_id, {ambrel_device_push_id: pushId}).subscribe(event => {
      if (event.name === 'updated')
        dispatch(authSetUser({...(getState().auth.user as AuthUser), ambrel_device_push_id: pushId}))
      else if (hasError(event, 'updated')) logError(`Users.update( ${user.user_id}, ${pushId} )`, event)
    })
  }
