import {clearAnalyticsUser} from '@/analytics/clearAnalyticsUser'
import {queryCaches} from '@/api/cache/queryCaches'
import {apolloClient} from '@/api/graphql/apolloClient'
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
  /** Answers of the server. A mimicry session that takes over a running one clears these too. */
  isCache?: true
}

/** A session can be refused as the app starts, before a screen has set up the push service. */
function forgetPushUser() {
  push.setAppId(BuildConfig.oneSignalAppId)
  push.removeExternalUserId()
}

const {ASSET_FILTERS_STATE, RECENT_SEARCHES, THEME} = STORAGE_KEYS

/**
 * All that could show the next user something of the last one. Whatever keeps data of the signed-in user has its
 * line here. The import must be light: this list is loaded before anybody signs in.
 */
const signOutSteps: SignOutStep[] = [
  {name: 'query caches', clear: () => queryCaches.forEach(cache => cache.clear()), isCache: true},
  {name: 'GraphQL cache', clear: () => apolloClient?.clearStore(), isCache: true},
  {name: 'company information', clear: () => KernelStorage.Session.remove('company'), isCache: true},
  {name: 'device store', clear: () => multiRemove([ASSET_FILTERS_STATE, RECENT_SEARCHES, THEME])},
  {name: 'theme', clear: forgetTheme},
  {name: 'push user', clear: forgetPushUser},
  {name: 'log user', clear: () => logService.setUser({})},
  {name: 'analytics and chat user', clear: clearAnalyticsUser},
  // Last: the user that it keeps on the device tells the next start of a sign-out that was cut short.
  {name: 'state store', clear: () => root.store.dispatch(resetAppState())},
]

async function clear({name, clear}: SignOutStep) {
  try {
    await clear()
  } catch (error) {
    logError(`Sign-out - ${name}`, {error})
  }
}

/** One failure doesn't spare the rest: it is logged, and the next step runs. */
export async function clearEverything() {
  for (const step of signOutSteps) await clear(step)
}

/** All at once, so that whoever takes over can't meet what is in them. */
export async function clearCaches() {
  await Promise.all(signOutSteps.filter(({isCache}) => isCache).map(clear))
}
