import * as WebBrowser from 'expo-web-browser'

import type {CreateIdentityProviderClient} from './identityProvider.types'
import {createOpenIdClient, userCancelled} from './openIdConnect'
import {SIGN_IN_REDIRECT} from './signInRedirect'

export const createIdentityProviderClient: CreateIdentityProviderClient = createOpenIdClient({
  redirectUri: SIGN_IN_REDIRECT,
  open: () => ({
    async load(url) {
      const result = await WebBrowser.openAuthSessionAsync(url, SIGN_IN_REDIRECT)
      if (result.type !== 'success') throw userCancelled()
      return result.url
    },
    // The system closes the page itself when the answer arrives.
    close() {},
  }),
})
