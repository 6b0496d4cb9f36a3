import {useState} from 'react'

export const HIDDEN = -1
/** Only the head of the sheet is seen. */
export const LOWEST = 0
/** Above the lowest: how much of the map the sheet covers. */
export const SHARES = [0.36, 0.65, 1]
const PEEKING = 1

/** Where the sheet with the list stands: at one of its snap points, or out of view. */
export function useAssetBottomSheet() {
  const [activeSnapPoint, setActive] = useState(PEEKING)
  const [lastRaised, setLastRaised] = useState(PEEKING)

  // Hidden, it will come back.
  const stands = activeSnapPoint === HIDDEN ? lastRaised : activeSnapPoint

  return {
    activeSnapPoint,
    isAssetListVisible: activeSnapPoint > LOWEST,
    /** How much of the map lies behind the list, while there is something left to be seen. */
    coveredShare: stands > LOWEST && stands < SHARES.length ? SHARES[stands - 1] : 0,
    setActiveSnapPoint(index: number) {
      setActive(index)
      if (index > LOWEST) setLastRaised(index)
    },
    collapseBottomSheet: () => setActive(LOWEST),
    hideBottomSheet: () => setActive(HIDDEN),
    /** To where the user had it last. */
    restoreBottomSheet: () => setActive(lastRaised),
  }
}
