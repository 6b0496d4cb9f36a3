import {useEffect, useEffectEvent, useState} from 'react'

/** Follows a value once it has rested for so long, and tells of each one that it takes. */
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
