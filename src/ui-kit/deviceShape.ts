import {Platform} from 'react-native'
import {initialWindowMetrics} from 'react-native-safe-area-context'

// Read this only once, because style sheets are built with these sizes when the app loads.
const insets = initialWindowMetrics?.insets ?? {top: 0, right: 0, bottom: 0, left: 0}

/** Whether this is an iPhone with the tall notched screen and a home indicator in place of the button. */
export const isIphoneX = () => Platform.OS === 'ios' && !Platform.isPad && !Platform.isTV && insets.bottom > 0

export function ifIphoneX<Tall, Other = undefined>(tall: Tall, other?: Other) {
  return isIphoneX() ? tall : (other as Other)
}

/** The height of the home indicator's area; 0 on a screen without one. */
export const getBottomSpace = () => (isIphoneX() ? insets.bottom : 0)

export const getStatusBarHeight = () => insets.top

/** Returns the number unchanged, because the designs use the unit of React Native's layout. */
export const pxToDp = (px: number) => px
