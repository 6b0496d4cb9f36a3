import {useEffect, useEffectEvent, useState} from 'react'

/** Follows a value once it has rested for so long. Tells of each such value, and of the first one at once. */
export function useDebouncedValue<Value>(
  value: Value,
  restsForMs: number,
  onSettled?: (value: Value) => void,
) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), restsForMs)
    return () => clearTimeout(timer)
  }, [value, restsForMs])

  const tell = useEffectEvent((next: Value) => onSettled?.(next))
  useEffect(() => tell(settled), [settled])
  return settled
}
