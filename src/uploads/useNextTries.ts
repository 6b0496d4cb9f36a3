import {useEffect, useEffectEvent, useRef} from 'react'

import {useBackInReach} from '@/identity/useBackInReach'

const MINUTE_MS = 60_000

/** Returns how long to wait before an automatic try: one minute at first, then longer each time, up to 15 minutes. */
export const pauseAfter = (tries: number) => MINUTE_MS * Math.min(2 ** tries, 15)

type Upload = {status: string; isRefused?: boolean}

/** Whether to send a failed upload again automatically. If the server has refused it, the user has to decide. */
export const mayGetThrough = ({status, isRefused}: Upload) =>
  (status === 'failed' || status === 'error') && !isRefused

type QueueState = 'failed' | 'underway' | 'done'

export function getQueueState(uploads: Upload[]): QueueState {
  if (uploads.some(mayGetThrough)) return 'failed'
  return uploads.some(({status}) => status === 'uploading') ? 'underway' : 'done'
}

/** Sends again what has failed: as soon as the connection is back, and from time to time. It works on every screen. */
export function useNextTries(state: QueueState, sendAgain: () => void) {
  const tries = useRef(0)
  const tryOnceMore = useEffectEvent(() => {
    tries.current += 1
    sendAgain()
  })
  useEffect(() => {
    if (state === 'done') tries.current = 0
    if (state !== 'failed') return
    const timer = setInterval(() => tryOnceMore(), pauseAfter(tries.current))
    return () => clearInterval(timer)
  }, [state])
  useBackInReach(sendAgain)
}
