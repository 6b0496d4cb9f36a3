import {type PropsWithChildren, useEffect, useState} from 'react'

import {BuildConfig} from '@/config/BuildConfig'
import {useAuth} from '@/identity/useAuth'
import {logError} from '@/platform/logError'

import type {TallibarLevel} from './tallibarEnvironment'
import {type Tokens, UseTallibar} from './UseTallibar'

const LEVELS: Record<string, TallibarLevel | undefined> = {
  __DEV__: 'Sandbox',
  staging: 'Staging',
  production: 'Production',
}

/** Starts the analytics relay once both tokens of the signed-in user are known. */
export function HeapSetup({children}: PropsWithChildren) {
  const {isAuthenticated, user, getAccessToken, getIdToken} = useAuth()
  const userId = isAuthenticated ? user?.user_id : undefined
  const [tokens, setTokens] = useState<Tokens>()

  useEffect(() => {
    if (!userId) return
    let isCurrent = true
    async function fetchTokens() {
      const idToken = await getIdToken()
      const accessToken = await getAccessToken()
      if (isCurrent && idToken && accessToken) setTokens({idToken, accessToken})
    }
    fetchTokens().catch(() => logError('Unable to fetch access and id tokens for tallibar'))
    return () => {
      isCurrent = false
      setTokens(undefined)
    }
  }, [userId, getAccessToken, getIdToken])

  // The relay is beside the screens, not around them. Otherwise, its start would mount all screens again.
  return (
    <>
      {tokens && <UseTallibar {...tokens} level={LEVELS[BuildConfig.level ?? '']} />}
      {children}
    </>
  )
}
