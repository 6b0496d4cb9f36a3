import {useEffect} from 'react'

import {device} from '@/platform/device'

/** Keeps this screen upright on phones. All other screens may turn. */
export function usePortraitLock(isShown = true) {
  useEffect(() => {
    if (!isShown) return
    const ignore = () => {} // a device that can't turn its screen
    if (!device.isTablet()) device.lockToPortrait().catch(ignore)
    return () => void device.unlockOrientation().catch(ignore)
  }, [isShown])
}
