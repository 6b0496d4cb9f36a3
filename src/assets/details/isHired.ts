import type {AssetRecord} from '@/api-types/assets'

/**
 * On rent, and from another company: its user has it, but it isn't theirs. Whose it is isn't known before its own record
 * has come, for a rental doesn't tell.
 */
export const isHired = ({isTypeRental, _isTSPOwned}: Partial<AssetRecord>) =>
  Boolean(isTypeRental) && _isTSPOwned !== false
