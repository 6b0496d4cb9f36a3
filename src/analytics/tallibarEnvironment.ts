import {buildKeys} from '@/platform/buildKeys'

/** The levels of the analytics relay, which is called Tallibar. */
export type TallibarLevel = 'Sandbox' | 'Staging' | 'Production'

/** Returns the same value for all levels, because a build knows only the servers and projects of its own level. */
const atEveryLevel = <Value>(value: Value): Record<TallibarLevel, Value> => ({
  Production: value,
  Staging: value,
  Sandbox: value,
})

const service = buildKeys.TALLIBAR_URL ?? buildKeys.LOCAL_PLATFORM_URL

/** The address of the relay. If it is empty, events are accepted but not sent. */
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
  /** The key of the analytics package's own feature flags. Undefined if the build doesn't set it. */
  getLaunchDarklyClientSideId: () => buildKeys.LAUNCHDARKLY_CLIENT_SIDE_ID,
  /** Whether the analytics package writes nothing to the console. */
  getSilent: () => !__DEV__,
}
