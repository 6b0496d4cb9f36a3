import {useEffect, useState} from 'react'

const MINUTE_MS = 60_000

/** The present, which moves on while a screen stays open. What is drawn of it must be made from this value. */
export function useNow() {
  const [now, setNow] = useState(() => Date.now())
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), MINUTE_MS)
    return () => clearInterval(timer)
  }, [])
  return now
}
