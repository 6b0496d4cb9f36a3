import {Linking} from 'react-native'

import type {Links} from './links.types'
import {SIGN_IN_REDIRECT} from './signInRedirect'

/**
 * Whether a link is the identity provider's answer to a sign-in. Android delivers that answer as a link too, but the
 * app's screens must not get it.
 */
const isSignInAnswer = (url: string | null) => url?.startsWith(SIGN_IN_REDIRECT)

/** Addresses that texts and records from other people may open. Any other scheme opens an app, perhaps this one. */
const CAN_BE_OPENED = /^(https?|tel|mailto|sms|geo|maps):/i

export const links: Links = {
  async getLaunchUrl() {
    const url = await Linking.getInitialURL()
    return isSignInAnswer(url) ? null : url
  },
  onUrl(listener) {
    const subscription = Linking.addEventListener('url', ({url}) => {
      if (!isSignInAnswer(url)) listener(url)
    })
    return () => subscription.remove()
  },
  canOpenUrl: async url => CAN_BE_OPENED.test(url) && Linking.canOpenURL(url),
  async openUrl(url) {
    await Linking.openURL(url)
  },
}
