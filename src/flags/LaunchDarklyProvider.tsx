import {
  createContext,
  type PropsWithChildren,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'

import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'
import {useOnReconnect} from '@/identity/useOnReconnect'
import type {FlagClient} from '@/platform/flags.types'
import {logError} from '@/platform/logError'
import {useAppSelector} from '@/store/hooks'
import {getFullName} from '@/utils/getFullName'

/** All flags that the app knows, with their values until the flag service has answered. */
export const defaultLDFeatureFlags = {
  'ambrel-show-wo-originator-user': false,
  'enable-wo-subscriptions-branch-create-wo': false,
  'ambrel-app-update-prompt': false,
  AmbrelEditAssetV2: false,
  AmbrelEnableAccountSettings: false,
  EnableAmbrelMapsV2: false,
  EnableNewRouter: false,
  'enable-ambrel-task-list-photo-caching': false,
}

type FeatureFlags = typeof defaultLDFeatureFlags

type FlagContext = {flags?: FeatureFlags; client?: FlagClient}

const LaunchDarklyContext = createContext<FlagContext>({})

/** Returns the signed-in user's feature flags. Outside the provider there are none, so all features are off. */
export const useLaunchDarklyContext = () => useContext(LaunchDarklyContext)

/**
 * Returns the feature flags as they were when the screen was opened. Use it for screens with input: flags that arrive
 * later would replace parts of the screen, and the input would be lost.
 */
export function useFlagsAtOpening() {
  const {flags} = useLaunchDarklyContext()
  return useState(flags)[0]
}

async function fetchFlags(client: FlagClient, user: Partial<AuthUser>) {
  const isAnswered = await client.configure(
    {mobileKey: BuildConfig.launchdarklyMobileKey},
    {
      key: String(user.user_id),
      kind: 'user',
      email: user.email_address,
      name: getFullName(user),
      companyId: user.company_id,
    },
  )
  const flags: FeatureFlags = {...defaultLDFeatureFlags, ...(await client.allFlags())}
  return {flags, isAnswered}
}

/**
 * Asks the flag service for the flags of each user who signs in, and asks again after a failure as soon as it may be in
 * reach. Until it answers, all flags are off. If it doesn't answer, the flags that the device has stored for this user
 * apply.
 */
export function LaunchDarklyProvider({client, children}: PropsWithChildren<{client: FlagClient}>) {
  const user = useAppSelector(state => state.auth.user)
  const userId = user.user_id
  const [answer, setAnswer] = useState<{userId: number; flags: FeatureFlags}>()

  const [tries, setTries] = useState(0)
  const hasFailed = useRef(false)
  useOnReconnect(() => {
    if (hasFailed.current) setTries(tries + 1)
  })

  useEffect(() => () => void client.close(), [client, userId])
  const ask = useEffectEvent(() => fetchFlags(client, user))
  useEffect(() => {
    hasFailed.current = false
    if (!userId) return
    let isLatest = true
    ask().then(
      ({flags, isAnswered}) => {
        if (!isLatest) return
        hasFailed.current = !isAnswered
        setAnswer({userId, flags})
      },
      error => {
        if (isLatest) hasFailed.current = true
        logError('Feature flags', {error})
      },
    )
    return () => {
      isLatest = false
    }
  }, [client, userId, tries])

  // After a failure, a user who signs in again keeps their earlier flags. Another user never gets them.
  const flags = answer && answer.userId === userId ? answer.flags : defaultLDFeatureFlags
  return <LaunchDarklyContext value={{flags, client}}>{children}</LaunchDarklyContext>
}
