import {forgetMessagingUser} from './messagingUser'
import {stopRelay} from './relay'

/** Call it at sign-out. Later events belong to no user, and the support chat closes. */
export async function clearAnalyticsUser() {
  stopRelay()
  await forgetMessagingUser()
}
