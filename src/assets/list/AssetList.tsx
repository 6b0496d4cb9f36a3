import {type ReactElement, useEffect, useEffectEvent} from 'react'
import {FlatList} from 'react-native'

import type {MapAsset} from '@/assets/fleet/mapAsset'
import {TryAgain} from '@/components/TryAgain'
import {useOneAtATime} from '@/components/useOneAtATime'
import {RefreshControl} from '@/platform/RefreshControl'
import {useInsets} from '@/ui-kit/insets'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AssetListItem, AssetListItemSkeleton} from './AssetListItem'
import {type Entry, useAssetPages} from './useAssetPages'

type Props = {
  /** The assets of the first page. */
  initialAssets: MapAsset[]
  totalAssets: number
  /** Whether the first page is being loaded again. */
  isLoading: boolean
  /** Whether the user can see the list. If not, it keeps its scroll position and loads nothing. */
  isVisible: boolean
  /** Loads the first page again. Resolves to false if that fails. */
  refetch: () => Promise<boolean>
  onPressAsset: (asset: MapAsset) => void
  ListEmptyComponent: ReactElement
}

/** The space below the last row, so that nothing covers the row. */
const ROOM_BELOW = 55

/** The assets of the search, row by row. */
export function AssetList({
  initialAssets,
  totalAssets,
  isLoading,
  isVisible,
  refetch,
  onPressAsset,
  ListEmptyComponent,
}: Props) {
  const {colors} = useAppTheme()
  const {bottom} = useInsets()
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})
  const {entries, loadMore, renew, forget} = useAssetPages(
    initialAssets.map(({id}) => id),
    totalAssets,
  )

  const refresh = async () => {
    if (await refetch()) forget()
  }
  const keepUp = useEffectEvent(() => {
    if (!isRefreshing) renew()
  })
  useEffect(() => {
    if (!isLoading) keepUp()
  }, [isLoading])

  const drawEntry = ({item}: {item: Entry}) => {
    if ('assetId' in item) return <AssetListItem assetId={item.assetId} onPressAsset={onPressAsset} />
    if ('isLoading' in item) return <AssetListItemSkeleton />
    return <TryAgain text="These assets could not be loaded." onPress={item.tryAgain} />
  }

  return (
    <FlatList
      data={entries}
      keyExtractor={({key}) => key}
      renderItem={drawEntry}
      // Renders only the visible rows first, because the map needs time, too.
      initialNumToRender={4}
      onEndReached={isVisible ? loadMore : undefined}
      onEndReachedThreshold={0.5}
      refreshControl={
        <RefreshControl refreshing={isRefreshing} onRefresh={() => run(refresh)} color={colors.primary} />
      }
      ListEmptyComponent={ListEmptyComponent}
      contentContainerStyle={{paddingBottom: ROOM_BELOW + bottom}}
      showsVerticalScrollIndicator={false}
      testID="asset-list"
    />
  )
}
