import {useQuery} from '@tanstack/react-query'
import {Appearance, Dimensions, Platform} from 'react-native'

import {analytics} from '@/platform/analytics'
import {logService} from '@/platform/logService'
import {useThemeManagerContext} from '@/ui-kit/theme/ThemeManager'

import {registerMessagingUser} from './messagingUser'
import type {EventProperties} from './relay'
import type {TallibarLevel} from './tallibarEnvironment'
import {useTallibar, useTallibarIdentity} from './useTallibar'

export type Tokens = {accessToken: string; idToken: string}

function getScreenDimensions() {
  const {width, height} = Dimensions.get('window')
  return `${Math.round(width)} x ${Math.round(height)}`
}

const datadogRumInstance = {
  addAction: (name: string, context: EventProperties) => logService.addAction(name, context),
  setUser: ({user_name, ...others}: Record<string, unknown>) =>
    logService.setUser({name: user_name, ...others}),
}

/** Runs the analytics relay for one user, and registers the user at the in-app messaging service. */
export function UseTallibar({accessToken, idToken, level}: Tokens & {level: TallibarLevel | undefined}) {
  const {theme} = useThemeManagerContext()
  useTallibar('AmbrelApp', level, {
    accessToken,
    idToken,
    heapInstance: analytics,
    intercom: false,
    appPlatform: Platform.OS === 'ios' ? 'ios' : 'android',
    getScreenDimensions,
    extendEventProps: () => ({
      app_color_theme: theme.dark ? 'dark' : 'light',
      system_color_theme: String(Appearance.getColorScheme() ?? null),
    }),
    datadogRumInstance,
  })

  const identity = useTallibarIdentity()
  useQuery({
    queryKey: ['authenticated-user-intercom', {...identity}],
    enabled: Boolean(identity?.user_hash && identity.user_id),
    staleTime: Infinity,
    queryFn: async () => {
      await registerMessagingUser(identity!)
      return null
    },
  })
  return null
}
