import type {ComponentProps} from 'react'

import {BuildConfig} from '@/config/BuildConfig'
import {Auth0Provider, isMimicSession, type Identity} from '@/identity'

type Auth0ProviderProps = ComponentProps<typeof Auth0Provider>

type Props = Pick<
  Auth0ProviderProps,
  'onRenewal' | 'onLogout' | 'isSignOutUnfinished' | 'onError' | 'children'
> & {
  onLogin(
    identity: Identity,
    accessToken: string,
    idToken: string,
    isMimicry: boolean,
  ): ReturnType<Auth0ProviderProps['onLogin']>
}

/** Connects the app to the identity provider, with the settings of this build. */
export function Auth0RNProvider({onLogin, ...others}: Props) {
  return (
    <Auth0Provider
      auth0Domain={BuildConfig.auth0Domain ?? ''}
      auth0ClientId={BuildConfig.auth0ClientId ?? ''}
      auth0Audience={BuildConfig.apiUrl ?? ''}
      allowUserMimicry
      onLogin={async (identity, accessToken, idToken) =>
        onLogin(identity, accessToken, idToken, isMimicSession(idToken, identity))
      }
      {...others}
    />
  )
}
