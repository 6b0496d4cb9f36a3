import {useEffect, useState} from 'react'

const CHANGES_EVERY_MS = 30_000

/** Returns the current time, and a new one every 30 seconds. Calculate what changes with time from this value. */
export function useNow() {
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), CHANGES_EVERY_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
