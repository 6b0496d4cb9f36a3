import type {PropsWithChildren} from 'react'

import {TopicsClientProvider} from '@/api/topics/TopicsClientProvider'
import {BuildConfig} from '@/config/BuildConfig'
import {useAuth} from '@/identity/useAuth'

/** Provides the server's live messages while a user is signed in. */
export function TopicsProvider({children}: PropsWithChildren) {
  const {isAuthenticated, getAccessToken} = useAuth()
  if (!isAuthenticated) return children
  return (
    <TopicsClientProvider apiUrl={BuildConfig.topicsSseUrl} getAuthToken={getAccessToken}>
      {children}
    </TopicsClientProvider>
  )
}
