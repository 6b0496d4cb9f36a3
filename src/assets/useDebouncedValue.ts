import {useEffect, useState} from 'react'

/** Follows a value once it has rested for so long. */
export function useDebouncedValue<Value>(value: Value, restsForMs: number) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(value), restsForMs)
    return () => clearTimeout(timer)
  }, [value, restsForMs])
  return settled
}
