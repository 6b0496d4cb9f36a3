import {useCallback, useEffect, useRef} from 'react'

/** Returns a function that never changes, but calls the latest `callback`. Memoised rows then don't render again. */
export function useStableCallback<Args extends unknown[]>(callback: (...args: Args) => void) {
  const latest = useRef(callback)
  useEffect(() => {
    latest.current = callback
  })
  return useCallback((...args: Args) => latest.current(...args), [])
}
