import {startTransition, useEffect, useState} from 'react'

import {whenIdle} from '@/components/whenIdle'

/**
 * Returns true when the first card is on the screen. Only then, draw the other cards: they may have hundreds
 * of tasks, notes and photos.
 */
export function useDeferredCards() {
  const [showsAll, setShowsAll] = useState(false)
  useEffect(() => {
    const frame = requestAnimationFrame(() => whenIdle(() => startTransition(() => setShowsAll(true))))
    return () => cancelAnimationFrame(frame)
  }, [])
  return showsAll
}
