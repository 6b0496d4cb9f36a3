import {useRef} from 'react'
import type {GestureResponderEvent} from 'react-native'

const DIRECTIONS = {up: [0, -1], down: [0, 1], left: [-1, 0], right: [1, 0]} as const
export type SwipeDirection = keyof typeof DIRECTIONS

const FAR_ENOUGH = 100

/** Returns touch handlers for a view that the user can swipe away. A list inside it can still scroll. */
export function useSwipe(direction?: SwipeDirection, onSwipe?: () => void) {
  const start = useRef({pageX: 0, pageY: 0})
  if (!direction || !onSwipe) return {}

  const [x, y] = DIRECTIONS[direction]
  return {
    onTouchStart: ({nativeEvent}: GestureResponderEvent) => {
      start.current = nativeEvent
    },
    onTouchEnd: ({nativeEvent: {pageX, pageY}}: GestureResponderEvent) => {
      const moved = (pageX - start.current.pageX) * x + (pageY - start.current.pageY) * y
      if (moved > FAR_ENOUGH) onSwipe()
    },
  }
}
