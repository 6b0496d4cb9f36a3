import {messaging} from '@/platform/messaging'

import type {TallibarIdentity} from './tallibarIdentity'

let registeredHash = ''

/** Ends the conversation of whoever was registered, so that the next user starts their own. */
export async function forgetMessagingUser() {
  registeredHash = ''
  await messaging.logout()
}

async function finishRegistration({user_id, user_hash}: TallibarIdentity) {
  await messaging.registerIdentifiedUser({userId: String(user_id)})
  // Signed out in the meantime.
  if (registeredHash !== user_hash) return messaging.logout()
  await messaging.updateUser({customAttributes: {Ambrel_Mobile_App: true}})
}

/** Resolves once the messaging service has taken the user's hash. */
export async function registerMessagingUser(identity: TallibarIdentity) {
  // A sign-in can take over a running session without a sign-out.
  if (registeredHash && registeredHash !== identity.user_hash) await forgetMessagingUser()
  registeredHash = identity.user_hash
  await messaging.setUserHash(identity.user_hash)
  finishRegistration(identity).catch(() => {})
}
