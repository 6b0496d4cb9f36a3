import {messaging} from '@/platform/messaging'

import type {TallibarIdentity} from './tallibarIdentity'

let registeredHash = ''

/** Ends the chat of the registered user, so that the next user starts a new one. */
export async function forgetMessagingUser() {
  registeredHash = ''
  await messaging.logout()
}

async function finishRegistration({user_id, user_hash}: TallibarIdentity) {
  await messaging.registerIdentifiedUser({userId: String(user_id)})
  // The user has signed out in the meantime.
  if (registeredHash !== user_hash) return messaging.logout()
  await messaging.updateUser({customAttributes: {Ambrel_Mobile_App: true}})
}

/** Registers the user at the messaging service. Resolves when the service has accepted the user's hash. */
export async function registerMessagingUser(identity: TallibarIdentity) {
  // A new user may sign in although the last user hasn't signed out.
  if (registeredHash && registeredHash !== identity.user_hash) await forgetMessagingUser()
  registeredHash = identity.user_hash
  await messaging.setUserHash(identity.user_hash)
  finishRegistration(identity).catch(() => {})
}
