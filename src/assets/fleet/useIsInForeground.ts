import {useAppStateChange} from '@/platform/useAppStateChange'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** Whether the user can see the screen that uses this hook: neither another screen nor another app covers it. */
export function useIsInForeground() {
  const isShown = useIsScreenShown()
  const isInFront = useAppStateChange() !== 'background'
  return isShown && isInFront
}
