import {Linking} from 'react-native'

import type {Links} from './links.types'

export const links: Links = {
  getLaunchUrl: () => Linking.getInitialURL(),
  onUrl(listener) {
    const subscription = Linking.addEventListener('url', ({url}) => listener(url))
    return () => subscription.remove()
  },
  canOpenUrl: url => Linking.canOpenURL(url),
  async openUrl(url) {
    await Linking.openURL(url)
  },
}
