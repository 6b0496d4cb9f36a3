import {useEffect, useState} from 'react'

const MINUTE_MS = 60_000

/** Returns the current time, and a new one each minute. Calculate everything that changes with time from this value. */
export function useNow() {
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), MINUTE_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
