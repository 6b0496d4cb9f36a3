import {useAppStateChange} from '@/platform/useAppStateChange'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** Whether the user can see the screen in which this is written: no other lies over it, and no other app. */
export function useIsWatched() {
  const isShown = useIsScreenShown()
  const isInFront = useAppStateChange() !== 'background'
  return isShown && isInFront
}
