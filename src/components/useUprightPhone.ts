import {useEffect} from 'react'

import {device} from '@/platform/device'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** Phones show this screen upright; any other one may turn. */
export function useUprightPhone() {
  const isShown = useIsScreenShown()
  useEffect(() => {
    if (!isShown) return
    const ignore = () => {} // a device that can't turn its screen
    if (!device.isTablet()) device.lockToPortrait().catch(ignore)
    return () => void device.unlockOrientation().catch(ignore)
  }, [isShown])
}
