import {createContext, type PropsWithChildren, useContext, useEffect, useState} from 'react'

import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'
import type {FlagClient} from '@/platform/flags.types'
import {useAppSelector} from '@/store/hooks'

/** Every flag that the app knows, as it is until the flag service has answered. */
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

/** The signed-in user's feature flags. Outside the provider there are none, which turns each feature off. */
export const useLaunchDarklyContext = () => useContext(LaunchDarklyContext)

async function fetchFlags(client: FlagClient, user: Partial<AuthUser>): Promise<FeatureFlags> {
  await client.close()
  await client.configure(
    {mobileKey: BuildConfig.launchdarklyMobileKey},
    {
      key: String(user.user_id),
      kind: 'user',
      email: user.email_address,
      name: `${user.first_name} ${user.last_name}`,
      companyId: user.company_id,
    },
  )
  return {...defaultLDFeatureFlags, ...(await client.allFlags())}
}

/** Asks the flag service anew for each user. Until it has answered, and when it can't, every flag is off. */
export function LaunchDarklyProvider({client, children}: PropsWithChildren<{client: FlagClient}>) {
  const user = useAppSelector(state => state.auth.user)
  const [answer, setAnswer] = useState<{userId?: number; flags: FeatureFlags}>()

  useEffect(() => {
    if (!user.user_id) return
    let isLatest = true
    fetchFlags(client, user)
      .catch(() => defaultLDFeatureFlags)
      .then(flags => {
        if (isLatest) setAnswer({userId: user.user_id, flags})
      })
    return () => {
      isLatest = false
    }
  }, [client, user])

  // A changed record of the same user keeps the flags until the new answer; another user never sees them.
  const flags = answer && answer.userId === user.user_id ? answer.flags : defaultLDFeatureFlags
  return <LaunchDarklyContext value={{flags, client}}>{children}</LaunchDarklyContext>
}
