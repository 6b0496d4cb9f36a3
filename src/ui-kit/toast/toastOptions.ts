import type {ReactElement} from 'react'
import {Platform, type StyleProp, type TextStyle, type ViewStyle} from 'react-native'

import {getBottomSpace, ifIphoneX} from '../deviceShape'
import type {IconName, IconType} from '../Icon'

export const TOAST_DURATION = {LONG: 3500, SHORT: 2000} as const

const isIos = Platform.OS === 'ios'

/** The distance from the edge of the screen: from the top if positive, from the bottom if negative. 0 is the middle. */
export const TOAST_POSITION = {
  TOP: 40 + (isIos ? ifIphoneX(30, 20) : 0),
  BOTTOM: -40 - (isIos ? getBottomSpace() : 0),
  CENTER: 0,
}

export type ToastRecord = {
  /** In milliseconds. Without it, or with 0, the toast stays until it is hidden. */
  duration?: number
  position: number
  message?: string
  /** Shown instead of the icon, the spinner and the message. */
  render?: ReactElement
  onClose?: () => void
  loadingIndicator: boolean
  indicatorSize?: 'small' | 'large'
  /** Shown only if `position` is `CENTER`. */
  iconName?: IconName | (string & {})
  iconSize: number | string
  iconType: IconType
  containerStyle?: StyleProp<ViewStyle>
  toastContainerStyle?: StyleProp<ViewStyle>
  toastStyle?: StyleProp<ViewStyle>
  toastMessageStyle?: StyleProp<TextStyle>
  visible: boolean
}
export type ToastOptions = Partial<ToastRecord>

export const initialToast: ToastRecord = {
  duration: TOAST_DURATION.SHORT,
  position: TOAST_POSITION.TOP,
  loadingIndicator: false,
  iconSize: 60,
  iconType: 'light',
  visible: false,
}
