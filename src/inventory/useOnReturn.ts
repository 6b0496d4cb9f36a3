import {useEffect, useEffectEvent, useRef} from 'react'

import {useIsWatched} from '@/assets/fleet/useIsWatched'

/** Calls `run` when the user comes back to the screen, from another screen or from another app. */
export function useOnReturn(run: () => void) {
  const isWatched = useIsWatched()
  const wasWatched = useRef(isWatched)
  const comeAndGo = useEffectEvent(() => {
    if (isWatched && !wasWatched.current) run()
    wasWatched.current = isWatched
  })
  useEffect(() => comeAndGo(), [isWatched])
}
