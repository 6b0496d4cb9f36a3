import type {AssetRecord} from '@/api-types/assets'
import {sortAssetsByTypeAndCustomName} from '@/assets/assetHelpers'

/** Sorts found assets. Those with exactly the searched name come first: several owners may have a "Loader 5". */
export function sortFoundAssets(assets: AssetRecord[], search: string) {
  const isNamedSo = ({custom_name}: AssetRecord) => custom_name === search
  const sorted = sortAssetsByTypeAndCustomName(assets)
  return [...sorted.filter(isNamedSo), ...sorted.filter(asset => !isNamedSo(asset))]
}
