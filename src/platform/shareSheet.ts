import {Platform, Share, Vibration} from 'react-native'

import type {ShareAction, ShareSheet} from './shareSheet.types'

const TICK_MS = 10

export const shareSheet: ShareSheet = {
  open: (content, options) => Share.share(content, options) as Promise<ShareAction>,
  tick() {
    // An iPhone always vibrates for almost half a second, whatever time the app asks for.
    if (Platform.OS === 'android') Vibration.vibrate(TICK_MS)
  },
}
