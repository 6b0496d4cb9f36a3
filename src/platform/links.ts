import {Linking} from 'react-native'

import type {Links} from './links.types'
import {SIGN_IN_REDIRECT} from './signInRedirect'

/** Android hands the identity provider's answer over as a link too; it is no business of the app's screens. */
const isSignInAnswer = (url: string | null) => url?.startsWith(SIGN_IN_REDIRECT)

/** What texts and records of others may open. Any other scheme belongs to some app, and may be our own. */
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
