import type {AssetRecord} from '@/api-types/assets'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

const isServicedByUs = ({service_company_id: id}: Partial<AssetRecord>) =>
  Boolean(id) && String(id) === String(KernelAuthentication.getCompanyId())

/**
 * On rent from another company: its user has it, but it isn't theirs. Whose it is isn't known before its own record
 * has come, for a rental doesn't tell. Those who service it for its owner don't hire it, whoever does.
 */
export const isHired = (asset: Partial<AssetRecord>) =>
  Boolean(asset.rental_id) && asset._isTSPOwned !== false && !isServicedByUs(asset)
