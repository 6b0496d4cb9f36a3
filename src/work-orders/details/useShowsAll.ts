import {startTransition, useEffect, useState} from 'react'

import {whenIdle} from '@/components/whenIdle'

/** Hundreds of tasks, notes and photos may lie below the first card, which is on the screen before they are drawn. */
export function useShowsAll() {
  const [showsAll, setShowsAll] = useState(false)
  useEffect(() => {
    const frame = requestAnimationFrame(() => whenIdle(() => startTransition(() => setShowsAll(true))))
    return () => cancelAnimationFrame(frame)
  }, [])
  return showsAll
}
