import {clearAnalyticsUser} from '@/analytics/clearAnalyticsUser'
import {queryCaches} from '@/api/cache/queryCaches'
import {apolloClient} from '@/api/graphql/apolloClient'
import {clearPendingChanges} from '@/api/request/pendingChanges'
import {BuildConfig} from '@/config/BuildConfig'
import {multiRemove, STORAGE_KEYS} from '@/config/deviceStore'
import {KernelStorage} from '@/kernel/KernelStorage'
import {logError} from '@/platform/logError'
import {logService} from '@/platform/logService'
import {push} from '@/platform/push'
import root, {resetAppState} from '@/store'
import {forgetTheme} from '@/ui-kit/theme/ThemeManager'

type SignOutStep = {
  name: string
  clear(): unknown
  /** Set for what is also cleared when a mimicry session replaces a running session, such as caches of its data. */
  endsWithSession?: true
}

/** Removes the user from the push service. If a session is refused at start-up, no screen has set it up yet. */
function forgetPushUser() {
  push.setAppId(BuildConfig.oneSignalAppId)
  push.removeExternalUserId()
}

const {ASSET_FILTERS_STATE, RECENT_SEARCHES, THEME} = STORAGE_KEYS

/** Deletes what the user has searched for. Needed when a mimicry session begins, because no sign-out comes before it. */
export const forgetSearches = () => multiRemove([ASSET_FILTERS_STATE, RECENT_SEARCHES])

/**
 * Clears everything that could show the next user something of the last one. If you store data of the signed-in user,
 * add a line here. Its import must be light, because this list is loaded before the login screen.
 */
const signOutSteps: SignOutStep[] = [
  {name: 'query caches', clear: () => queryCaches.forEach(cache => cache.clear()), endsWithSession: true},
  {name: 'GraphQL cache', clear: () => apolloClient?.clearStore(), endsWithSession: true},
  {name: 'changes under way', clear: clearPendingChanges, endsWithSession: true},
  {name: 'company information', clear: () => KernelStorage.Session.remove('company'), endsWithSession: true},
  {name: 'device store', clear: () => multiRemove([ASSET_FILTERS_STATE, RECENT_SEARCHES, THEME])},
  {name: 'theme', clear: forgetTheme},
  {name: 'push user', clear: forgetPushUser},
  {name: 'log user', clear: () => logService.setUser({})},
  {name: 'analytics and chat user', clear: clearAnalyticsUser},
  // Must stay last: after a sign-out that was cut short, the next start finds the user here and finishes it.
  {name: 'state store', clear: () => root.store.dispatch(resetAppState())},
]

async function clear({name, clear}: SignOutStep) {
  try {
    await clear()
  } catch (error) {
    logError(`Sign-out - ${name}`, {error})
  }
}

/** Runs all sign-out steps. If one fails, the failure is logged and the next step runs. */
export async function clearEverything() {
  for (const step of signOutSteps) await clear(step)
}

/** Clears what ends with a session, all at the same time, so that the next user can't see the last user's data. */
export async function clearSession() {
  await Promise.all(signOutSteps.filter(({endsWithSession}) => endsWithSession).map(clear))
}
