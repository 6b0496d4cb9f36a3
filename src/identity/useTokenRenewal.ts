import {useEffect, useEffectEvent} from 'react'

import type {Credentials} from '@/platform/identityProvider.types'

import type {Auth0Service} from './auth0Service'
import {tryDecodeToken} from './tokenClaims'

const SHORTEST_MS = 5_000
const LONGEST_TIMER_MS = 2 ** 31 - 1

/** How long a token that was just issued will be good, by the issuer's clock: this device's may be wrong. */
function lifetimeOf(accessToken: string) {
  const {exp = Infinity, iat = Date.now() / 1000} = tryDecodeToken('accessToken', accessToken)
  return Math.min(Math.max((exp - iat) * 1000, SHORTEST_MS), LONGEST_TIMER_MS)
}

/** Tells of each renewal of the running session's tokens, and renews them when they expire: some hold a copy. */
export function useTokenRenewal(
  auth0Service: Auth0Service,
  accessToken: string | undefined,
  onRenewal: (credentials: Credentials) => void,
) {
  const report = useEffectEvent((credentials: Credentials) => {
    if (accessToken) onRenewal(credentials)
  })
  useEffect(() => auth0Service.listenToRenewals(credentials => report(credentials)), [auth0Service])

  useEffect(() => {
    if (!accessToken) return
    // A failure needs no answer here: the next request asks again, and says so if it fails.
    const renew = () => void auth0Service.reauthorize().catch(() => {})
    const timer = setTimeout(renew, lifetimeOf(accessToken))
    return () => clearTimeout(timer)
  }, [auth0Service, accessToken])
}
