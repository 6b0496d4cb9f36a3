import {AccessibilityInfo} from 'react-native'

import type {Motion} from './motion.types'

let isReduced = false
const remember = (next: boolean) => {
  isReduced = next
}
void AccessibilityInfo.isReduceMotionEnabled().then(remember)
AccessibilityInfo.addEventListener('reduceMotionChanged', remember)

export const motion: Motion = {isReduced: () => isReduced}
