import {clearAnalyticsUser} from '@/analytics/clearAnalyticsUser'
import {apolloClient} from '@/api/graphql/apolloClient'
import {queryClient} from '@/api/queryClient'
import {BuildConfig} from '@/config/BuildConfig'
import {multiRemove, STORAGE_KEYS} from '@/config/deviceStore'
import {setKernelAuthentication, signedOut} from '@/identity/kernelAuthentication'
import {KernelStorage} from '@/kernel/KernelStorage'
import {logError} from '@/platform/logError'
import {logService} from '@/platform/logService'
import {push} from '@/platform/push'
import root, {resetAppState} from '@/store'
import {timeCardsQueryClient} from '@/time-cards/queryClient'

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
  {name: 'query cache', clear: () => queryClient.clear(), isCache: true},
  {name: 'time-tracking cache', clear: () => timeCardsQueryClient.clear(), isCache: true},
  {name: 'GraphQL cache', clear: () => apolloClient?.clearStore(), isCache: true},
  {name: 'company information', clear: () => KernelStorage.Session.remove('company'), isCache: true},
  {name: 'device store', clear: () => multiRemove([ASSET_FILTERS_STATE, RECENT_SEARCHES, THEME])},
  {name: 'push user', clear: forgetPushUser},
  {name: 'log user', clear: () => logService.setUser({})},
  {name: 'analytics and chat user', clear: clearAnalyticsUser},
  {name: 'kernel', clear: () => setKernelAuthentication(signedOut)},
  {name: 'state store', clear: () => root.store.dispatch(resetAppState())},
]

async function clear(steps: SignOutStep[]) {
  for (const step of steps) {
    try {
      await step.clear()
    } catch (error) {
      logError(`Sign-out - ${step.name}`, {error})
    }
  }
}

/** One failure doesn't spare the rest: it is logged, and the next step runs. */
export const clearEverything = () => clear(signOutSteps)
export const clearCaches = () => clear(signOutSteps.filter(step => step.isCache))
