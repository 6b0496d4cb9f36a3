import {useEffect, useEffectEvent} from 'react'

import type {Auth0Service, RenewalResult, SessionCredentials} from './auth0Service'
import {SessionRefusedError} from './errors'
import {lifetimeOf, tryDecodeToken} from './tokenClaims'

const SHORTEST_MS = 5_000
const LONGEST_TIMER_MS = 2 ** 31 - 1

/** Renews the running session's tokens when they expire, for some hold a copy, and tells how each renewal ended. */
export function useTokenRenewal(
  auth0Service: Auth0Service,
  accessToken: string | undefined,
  onRenewal: (credentials: SessionCredentials) => void,
  onRefusal: (refusal: SessionRefusedError) => void,
) {
  const report = useEffectEvent((result: RenewalResult) => {
    if (!accessToken) return
    if (result instanceof SessionRefusedError) onRefusal(result)
    else onRenewal(result)
  })
  useEffect(() => auth0Service.listenToRenewals(result => report(result)), [auth0Service])

  useEffect(() => {
    if (!accessToken) return
    // A lost connection needs no answer here: the next request asks again, and says so if it fails.
    const renew = () => void auth0Service.reauthorize().catch(() => {})
    const lifetime = lifetimeOf(tryDecodeToken('accessToken', accessToken), Date.now())
    const timer = setTimeout(renew, Math.min(Math.max(lifetime, SHORTEST_MS), LONGEST_TIMER_MS))
    return () => clearTimeout(timer)
  }, [auth0Service, accessToken])
}
