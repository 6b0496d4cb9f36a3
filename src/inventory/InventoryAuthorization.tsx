import type {WatchQueryFetchPolicy} from '@apollo/client'
import type {ReactNode} from 'react'

import {Permission, type PermissionName} from './service/enumerations'
import {useInventoryPermissionsCheck} from './useInventoryPermissionsCheck'

type Props = {
  permissionsToCheck?: PermissionName[]
  fetchPolicy?: WatchQueryFetchPolicy
  render: (answer: {hasPermissions: boolean; loading: boolean}) => ReactNode
}

/**
 * Draws something that depends on the user's permissions. Draws nothing if they can't be loaded. Screens call
 * `useInventoryPermissionsCheck` themselves instead.
 */
export function InventoryAuthorization({
  permissionsToCheck = [Permission.CanViewInventory],
  fetchPolicy,
  render,
}: Props) {
  const {hasAllPermissions, loading, error} = useInventoryPermissionsCheck(permissionsToCheck, fetchPolicy)
  return error ? null : render({hasPermissions: hasAllPermissions, loading})
}
