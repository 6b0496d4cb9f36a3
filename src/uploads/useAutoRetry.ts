import {useEffect, useEffectEvent, useRef} from 'react'

import {useOnReconnect} from '@/identity/useOnReconnect'

const MINUTE_MS = 60_000

/** The exponential backoff of automatic retries: they wait for one minute at first, and for 15 minutes at most. */
export const retryDelayMs = (tries: number) => MINUTE_MS * Math.min(2 ** tries, 15)

export type QueueState = 'failed' | 'underway' | 'done'

/** Calls `retry` while something has failed: as soon as the connection is back, and from time to time. */
export function useAutoRetry(state: QueueState, retry: () => void) {
  const tries = useRef(0)
  const retryOnceMore = useEffectEvent(() => {
    tries.current += 1
    retry()
  })
  useEffect(() => {
    if (state === 'done') tries.current = 0
    if (state !== 'failed') return
    const timer = setInterval(() => retryOnceMore(), retryDelayMs(tries.current))
    return () => clearInterval(timer)
  }, [state])
  useOnReconnect(retry)
}
