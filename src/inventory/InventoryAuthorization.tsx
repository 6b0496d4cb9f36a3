import type {WatchQueryFetchPolicy} from '@apollo/client'
import type {ReactNode} from 'react'

import {Permission, type PermissionName} from './service/enumerations'
import {useInventoryPermissionsCheck} from './useInventoryPermissionsCheck'

type Props = {
  permissionsToCheck?: PermissionName[]
  fetchPolicy?: WatchQueryFetchPolicy
  render: (answer: {hasPermissions: boolean; loading: boolean}) => ReactNode
}

/** Draws what depends on the user's rights, and nothing when they can't be learned. */
export function InventoryAuthorization({
  permissionsToCheck = [Permission.CanViewInventory],
  fetchPolicy,
  render,
}: Props) {
  const {hasAllPermissions, loading, error} = useInventoryPermissionsCheck(permissionsToCheck, fetchPolicy)
  return error ? null : render({hasPermissions: hasAllPermissions, loading})
}
