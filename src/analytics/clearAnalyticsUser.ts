import {forgetMessagingUser} from './messagingUser'
import {stopRelay} from './relay'

/** At sign-out: later events belong to nobody, and the support chat closes. */
export async function clearAnalyticsUser() {
  stopRelay()
  await forgetMessagingUser()
}
