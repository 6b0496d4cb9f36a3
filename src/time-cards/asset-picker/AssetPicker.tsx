import type {AssetRecord} from '@/api-types/assets'

export type PickedAsset = Pick<AssetRecord, 'asset_id' | 'custom_name'> & Partial<AssetRecord>

type Props = {
  asset?: PickedAsset | null
  title: string
  isVisible: boolean
  onSelectAsset: (asset: PickedAsset) => void
  onCancel: () => void
}

export const AssetPicker = (_: Props) => null
