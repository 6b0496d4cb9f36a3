import {useState} from 'react'

export const HIDDEN = -1
/** At this height, only the head of the sheet is visible. */
export const LOWEST = 0
/** The heights above the lowest one, as shares of the map that the sheet covers. */
export const SHARES = [0.36, 0.65, 1]
const PEEKING = 1

/** The state of the sheet with the list: at one of its heights, or hidden. */
export function useAssetBottomSheet() {
  const [activeSnapPoint, setActive] = useState(PEEKING)
  const [lastRaised, setLastRaised] = useState(PEEKING)

  // A hidden sheet will return to its last height.
  const stands = activeSnapPoint === HIDDEN ? lastRaised : activeSnapPoint

  return {
    activeSnapPoint,
    isAssetListVisible: activeSnapPoint > LOWEST,
    /** How much of the map the list covers, or 0 if it covers the whole map: then nothing beside it is visible. */
    coveredShare: stands > LOWEST && stands < SHARES.length ? SHARES[stands - 1] : 0,
    setActiveSnapPoint(index: number) {
      setActive(index)
      if (index > LOWEST) setLastRaised(index)
    },
    collapseBottomSheet: () => setActive(LOWEST),
    hideBottomSheet: () => setActive(HIDDEN),
    /** Returns the sheet to the last height at which the list was visible. */
    restoreBottomSheet: () => setActive(lastRaised),
  }
}
