import {Linking} from 'react-native'

import type {Links} from './links.types'
import {SIGN_IN_REDIRECT} from './signInRedirect'

/** Android hands the identity provider's answer over as a link too; it is no business of the app's screens. */
const isSignInAnswer = (url: string | null) => url?.startsWith(SIGN_IN_REDIRECT)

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
  canOpenUrl: url => Linking.canOpenURL(url),
  async openUrl(url) {
    await Linking.openURL(url)
  },
}
