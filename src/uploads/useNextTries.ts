import {useEffect, useEffectEvent, useRef} from 'react'

import {useBackInReach} from '@/identity/useBackInReach'

const MINUTE_MS = 60_000

/** Before a try that nobody asks for: a minute at first, then ever longer, up to a quarter of an hour. */
export const pauseAfter = (tries: number) => MINUTE_MS * Math.min(2 ** tries, 15)

type Upload = {status: string; isRefused?: boolean}

/** What the server has refused waits for its user. */
export const mayGetThrough = ({status, isRefused}: Upload) =>
  (status === 'failed' || status === 'error') && !isRefused

type QueueState = 'failed' | 'underway' | 'done'

export function getQueueState(uploads: Upload[]): QueueState {
  if (uploads.some(mayGetThrough)) return 'failed'
  return uploads.some(({status}) => status === 'uploading') ? 'underway' : 'done'
}

/** Sends again what has failed, whatever screen the user is on: as soon as the connection is back, and now and then. */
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
