/* eslint-disable react-hooks/refs -- it returns the value of the previous render, which a state can't hold */
import {useEffect, useRef} from 'react'

/** Returns the value that it got in the previous render, or undefined in the first one. No component uses it. */
export function usePrevious<Value>(value: Value) {
  const previous = useRef<Value>(undefined)
  useEffect(() => {
    previous.current = value
  })
  return previous.current
}
