import {useEffect, useEffectEvent} from 'react'

import {useDebouncedValue} from '@/assets/useDebouncedValue'

/** Tells a value whenever it has rested for so long, and the first one at once. */
export function useInputDebounce<Value>(value: Value, restsForMs: number, onSettled: (value: Value) => void) {
  const settled = useDebouncedValue(value, restsForMs)
  const tell = useEffectEvent(onSettled)
  useEffect(() => tell(settled), [settled])
  return settled
}
