import type {PropsWithChildren} from 'react'

import {WorkOrderQueryProvider} from '@/api/work-order-service/WorkOrderQueryProvider'
import {useOnlineQueries} from '@/components/useOnlineQueries'
import {BuildConfig} from '@/config/BuildConfig'
import {useAuth} from '@/identity/useAuth'

/**
 * The work-order query service, while somebody is signed in. All that is inside is built anew with each sign-in
 * and sign-out, the navigation included.
 */
export function ServiceProviders({children}: PropsWithChildren) {
  const {isAuthenticated, getAccessToken} = useAuth()
  useOnlineQueries()
  if (!isAuthenticated) return children
  return (
    <WorkOrderQueryProvider apiURL={BuildConfig.apiUrl} getAuthToken={getAccessToken}>
      {children}
    </WorkOrderQueryProvider>
  )
}
