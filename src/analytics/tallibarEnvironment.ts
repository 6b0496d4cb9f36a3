import {buildKeys} from '@/platform/buildKeys'

/** The levels that the analytics relay, Tallibar, runs at. */
export type TallibarLevel = 'Sandbox' | 'Staging' | 'Production'

/** A build names the servers and projects of its own level only, so there is one value for all three. */
const atEveryLevel = <Value>(value: Value): Record<TallibarLevel, Value> => ({
  Production: value,
  Staging: value,
  Sandbox: value,
})

const service = buildKeys.TALLIBAR_URL ?? buildKeys.LOCAL_PLATFORM_URL

/** Without an address the relay takes events and drops them. */
export const TallibarServiceEndpoint = atEveryLevel(service ? `${service}/tallibar` : '')
export const HeapProjectId = atEveryLevel(buildKeys.HEAP_PROJECT_ID ?? '')
export const HeapInternalProjectId = atEveryLevel(buildKeys.HEAP_INTERNAL_PROJECT_ID ?? '')
export const IntercomProjectId = atEveryLevel(buildKeys.INTERCOM_APP_ID ?? '')

export const NOT_STARTED =
  'TallibarEnvironment.#promotionLevel has not been set.  Use setPromotionLevel(PromotionLevel) to set it.'

let promotionLevel: TallibarLevel | undefined

export const tallibarEnvironment = {
  getPromotionLevel() {
    if (!promotionLevel) throw new Error(NOT_STARTED)
    return promotionLevel
  },
  setPromotionLevel(level: TallibarLevel | undefined) {
    promotionLevel = level
  },
  /** The key of the analytics package's own feature flags; absent unless the build sets it. */
  getLaunchDarklyClientSideId: () => buildKeys.LAUNCHDARKLY_CLIENT_SIDE_ID,
  /** Whether the package keeps the console clean. */
  getSilent: () => !__DEV__,
}
