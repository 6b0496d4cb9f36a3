import type {AuthUser} from '@/api-types/people'
import {FetchWrapper} from '@/api/FetchWrapper'
import {UserPublishers} from '@/api/users'
import {authSetUser} from '@/store/auth'
import type {AppThunk} from '@/store/hooks'

/** Tells the platform which device the signed-in user's notifications go to. */
export const setUserPushId =
  (pushId: string): AppThunk =>
  (dispatch, getState) => {
    const {user} = getState().auth
    if (!pushId || !user.user_id || user._spoofed || user.read_only) return
    if (user.ambrel_device_push_id === pushId) return

    FetchWrapper(
      UserPublishers.update(user.user_id, {ambrel_device_push_id: pushId}),
      `Users.update( ${user.user_id}, ${pushId} )`,
      {
        name: 'setUserPushId',
        arguments: [
          {name: 'userId', value: user.user_id},
          {name: 'ambrel_device_push_id', value: pushId},
        ],
      },
    ).subscribe(({name}) => {
      if (name === 'updated') dispatch(authSetUser({...(user as AuthUser), ambrel_device_push_id: pushId}))
    })
  }
