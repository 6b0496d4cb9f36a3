import {colors, hexToRgba} from '@/ui-kit/colors'
import {TOAST_DURATION, TOAST_POSITION, type ToastOptions} from '@/ui-kit/toast/toastOptions'

/**
 * The options of a failure toast, which is shown in the middle of the screen for a moment. If users need more time to
 * read a message, use `displayToast` of the store instead.
 */
export const FAILURE_TOAST: ToastOptions = {
  duration: TOAST_DURATION.LONG,
  position: TOAST_POSITION.CENTER,
  iconName: 'times-circle',
  iconSize: '70',
  iconType: 'light',
  toastContainerStyle: {backgroundColor: hexToRgba(colors.feedbackCvRed900, 0.9)},
  toastStyle: {minWidth: 200, maxWidth: 200, minHeight: 90},
  toastMessageStyle: {fontWeight: '500', textAlign: 'center', marginTop: 10},
}
