import {useEffect, useEffectEvent, useRef} from 'react'

import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** Calls `run` when the user comes back to the screen from another one. */
export function useOnReturn(run: () => void) {
  const isShown = useIsScreenShown()
  const wasShown = useRef(isShown)
  const comeAndGo = useEffectEvent(() => {
    if (isShown && !wasShown.current) run()
    wasShown.current = isShown
  })
  useEffect(() => comeAndGo(), [isShown])
}
