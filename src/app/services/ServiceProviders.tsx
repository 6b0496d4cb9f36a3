import type {PropsWithChildren} from 'react'

import {WorkOrderQueryProvider} from '@/api/work-order-service/WorkOrderQueryProvider'
import {useDeviceStateForQueries} from '@/components/useDeviceStateForQueries'
import {BuildConfig} from '@/config/BuildConfig'
import {useAuth} from '@/identity/useAuth'

/**
 * Provides the work-order query service while a user is signed in. Everything inside, also the navigation, is built
 * anew with each sign-in and sign-out.
 */
export function ServiceProviders({children}: PropsWithChildren) {
  const {isAuthenticated, getAccessToken} = useAuth()
  useDeviceStateForQueries()
  if (!isAuthenticated) return children
  return (
    <WorkOrderQueryProvider apiURL={BuildConfig.apiUrl} getAuthToken={getAccessToken}>
      {children}
    </WorkOrderQueryProvider>
  )
}
