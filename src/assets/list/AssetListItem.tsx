import {memo} from 'react'
import {List} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {type MapAsset, mapSingleAsset} from '@/assets/fleet/mapAsset'
import {useMapAsset} from '@/assets/fleet/searches'
import {Skeleton} from '@/ui-kit/Skeleton'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AssetListItemDescription} from './AssetListItemDescription'
import {AssetListItemPhoto} from './AssetListItemPhoto'
import {AssetListItemStatus} from './AssetListItemStatus'

const StyledListItem = styled(List.Item).attrs({contentStyle: {gap: 4}})`
  padding: 4px ${({theme}) => theme.spacing.md}px;
`

/** A placeholder for a row while the asset loads. */
export const AssetListItemSkeleton = () => (
  <StyledListItem
    title={() => <Skeleton />}
    description={() => <Skeleton size="medium" />}
    left={() => <Skeleton shape="circle" width={50} height={50} borderRadius={25} />}
    testID="asset-list-item-skeleton"
  />
)

type Props = {
  assetId: number | string
  onPressAsset: (asset: MapAsset) => void
}

/** A row for an asset that a search has already loaded. It sends no request of its own. */
export const AssetListItem = memo(function AssetListItem({assetId, onPressAsset}: Props) {
  const {fonts} = useAppTheme()
  const {data, loading} = useMapAsset({variables: {id: assetId}, fetchPolicy: 'cache-only'})
  if (!data?.asset) return loading ? <AssetListItemSkeleton /> : null

  const asset = mapSingleAsset(data.asset)
  const {id, title, imageUrl, type, status} = asset
  const open = () => onPressAsset(asset)
  return (
    <StyledListItem
      title={title}
      titleStyle={fonts.titleMedium}
      description={() => <AssetListItemDescription asset={asset} onPress={open} />}
      left={() => <AssetListItemPhoto assetPhoto={imageUrl} assetTypeName={type} />}
      right={() => (status?.label ? <AssetListItemStatus {...status} /> : null)}
      onPress={open}
      accessibilityRole="button"
      testID={`asset-list-item-${id}`}
    />
  )
})
