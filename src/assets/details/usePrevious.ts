/* eslint-disable react-hooks/refs -- it tells of the last drawing, which no state can */
import {useEffect, useRef} from 'react'

/** The value that it was given when the component was drawn last; nothing the first time. */
export function usePrevious<Value>(value: Value) {
  const previous = useRef<Value>(undefined)
  useEffect(() => {
    previous.current = value
  })
  return previous.current
}
