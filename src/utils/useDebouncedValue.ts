import {useEffect, useEffectEvent, useState} from 'react'

/** Returns the value after it has not changed for `restsForMs`. Calls `onSettled` with each new value. */
export function useDebouncedValue<Value>(
  value: Value,
  restsForMs: number,
  onSettled?: (value: Value) => void,
) {
  const [settled, setSettled] = useState(value)
  const settle = useEffectEvent(() => {
    if (value === settled) return
    setSettled(value)
    onSettled?.(value)
  })
  useEffect(() => {
    const timer = setTimeout(() => settle(), restsForMs)
    return () => clearTimeout(timer)
  }, [value, restsForMs])
  return settled
}
