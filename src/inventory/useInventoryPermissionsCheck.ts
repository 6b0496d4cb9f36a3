import type {WatchQueryFetchPolicy} from '@apollo/client'

import type {PermissionName} from './service/enumerations'
import {useUserAuthorizationsQuery} from './service/hooks'

/**
 * Returns what the signed-in user may do with parts. A permission for one store is enough. Until the service has
 * answered, the user has no permissions.
 */
export function useInventoryPermissionsCheck<Requested extends PermissionName>(
  requested: Requested[],
  fetchPolicy: WatchQueryFetchPolicy = 'cache-first',
) {
  const {data, ...result} = useUserAuthorizationsQuery({fetchPolicy, context: {isPersistent: true}})
  const granted = data?.userAuthorizations?.permissions?.map(({name}) => name) ?? []
  return {
    ...result,
    permissions: Object.fromEntries(requested.map(name => [name, granted.includes(name)])) as Record<
      Requested,
      boolean
    >,
    hasAllPermissions: requested.every(name => granted.includes(name)),
  }
}
