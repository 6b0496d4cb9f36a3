import type {AssetRecord} from '@/api-types/assets'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

const isServicedByUs = ({service_company_id: id}: Partial<AssetRecord>) =>
  Boolean(id) && String(id) === String(KernelAuthentication.getCompanyId())

/**
 * Whether the user's company rents this asset from another company. The asset's own record tells who owns it. Until
 * that has loaded, an asset on rent counts as hired. A company that services the asset for its owner doesn't hire it,
 * even if somebody else does.
 */
export const isHired = (asset: Partial<AssetRecord>) =>
  Boolean(asset.rental_id) && asset._isTSPOwned !== false && !isServicedByUs(asset)
