import {useCallback, useEffect, useRef} from 'react'

/** Always the same function, which does what the latest one does: with it, memoised rows and markers stay as drawn. */
export function useSteadyCallback<Args extends unknown[]>(callback: (...args: Args) => void) {
  const latest = useRef(callback)
  useEffect(() => {
    latest.current = callback
  })
  return useCallback((...args: Args) => latest.current(...args), [])
}
