import {useEffect, useEffectEvent} from 'react'

import type {Auth0Service, RenewalResult, SessionCredentials} from './auth0Service'
import {SessionRefusedError} from './errors'
import {lifetimeOf, tryDecodeToken} from './tokenClaims'

const SHORTEST_MS = 5_000
const LONGEST_TIMER_MS = 2 ** 31 - 1

/** Renews the session's tokens when they expire, because some parts of the app keep a copy. Reports every result. */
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
    // Ignore a lost connection here: the next request tries to renew the tokens again, and reports a failure.
    const renew = () => void auth0Service.reauthorize().catch(() => {})
    const lifetime = lifetimeOf(tryDecodeToken('accessToken', accessToken), Date.now())
    const timer = setTimeout(renew, Math.min(Math.max(lifetime, SHORTEST_MS), LONGEST_TIMER_MS))
    return () => clearTimeout(timer)
  }, [auth0Service, accessToken])
}
