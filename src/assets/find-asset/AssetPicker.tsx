import {useState} from 'react'
import {ActivityIndicator, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {useAddAssetToRecentSearches, useRecentSearches} from '@/api/queries/recentSearches'
import {canOpen, type Navigation} from '@/components/canOpen'
import {Icon} from '@/components/Icon'
import {ModalWrapper} from '@/components/modals/ModalWrapper'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {SearchedList} from '@/components/modals/SearchedList'
import {colors} from '@/ui-kit/colors'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

import {getMakeModel} from '../assetHelpers'
import {useStableCallback} from '../useStableCallback'
import {AssetPickerListItem, AssetPickerListItemSkeleton, type Listed} from './AssetPickerListItem'
import {useAssetSearchList} from './useAssetSearchList'

const {touchAddAsset, touchAsset, touchClose} = AnalyticsEventCatalog.events.assetPicker

const ADD_ASSET_ROUTE = 'AddAssetStack'
const SEARCHES_AFTER_MS = 500
const ROWS_WHILE_LOADING = 6

type Props = {
  title: string
  isVisible: boolean
  close: () => void
  navigation: Navigation
  testID?: string
}

/** Lets the user search for any asset and open it. Without a search text, it lists the assets opened last. */
export function AssetPicker({title, isVisible, close, navigation, testID}: Props) {
  const [search, setSearch] = useState('')
  const text = search.trim()
  const query = useDebouncedValue(text, SEARCHES_AFTER_MS)
  const {assetList, isLoading, isFetchingNextPage, onScrollEnd, hasFailed, tryAgain} =
    useAssetSearchList(query)
  const {data: recentSearches = [], refetch: readRecentSearches} = useRecentSearches()
  const {mutateAsync: remember} = useAddAssetToRecentSearches()

  const pick = useStableCallback(async (asset: Listed) => {
    const {asset_id, custom_name, vin, serial_number, make_model = getMakeModel(asset)} = asset
    await remember({
      newAsset: {asset_id, custom_name, make_model, vin, serial_number},
      recentAssets: recentSearches,
    })
    void readRecentSearches()
    close()
    touchAsset({asset_id: String(asset_id), query: search})
    navigation.navigate('AssetDetailsStack', {screen: 'AssetDetails', params: {assetId: asset_id}})
  })
  const leave = () => {
    touchClose({query: search, number_of_assets_fetched: assetList.length})
    close()
  }
  const addAsset = () => {
    close()
    touchAddAsset()
    navigation.navigate(ADD_ASSET_ROUTE)
  }

  const isSearch = text !== ''
  const isWaiting = isLoading || query !== text
  const found = {
    entries: assetList,
    emptyText: hasFailed ? undefined : `No asset could be found matching '${query}'`,
    footer:
      hasFailed && !isWaiting ? (
        <PickerTryAgain text="The assets could not be loaded." onPress={tryAgain} />
      ) : (
        // Some requests of the search may still run after others have found assets.
        (isFetchingNextPage || (isLoading && assetList.length > 0)) && <MoreIndicator />
      ),
    skeleton: isWaiting && <ListSkeleton />,
    onEndReached: onScrollEnd,
  }
  const recent = {entries: recentSearches, emptyText: 'Begin typing to search for an asset'}

  return (
    <ModalWrapper
      title={title}
      isVisible={isVisible}
      close={leave}
      onHide={() => setSearch('')}
      testID={testID}
    >
      <SearchedList<Listed>
        placeholder="Search"
        search={search}
        setSearch={setSearch}
        autoFocus
        besideSearch={
          canOpen(navigation, ADD_ASSET_ROUTE) && (
            <Icon
              name="ri-add-line"
              size={24}
              color={colors.primary}
              containerStyle={{marginRight: 16}}
              onPress={addAsset}
              accessibilityLabel="Add asset"
              testID="add-asset-button"
            />
          )
        }
        {...(isSearch ? found : recent)}
        keyOf={({asset_id}) => asset_id}
        renderEntry={asset => (
          <AssetPickerListItem asset={asset} searchText={isSearch ? query : undefined} onPress={pick} />
        )}
        searchTestID="search-bar-asset-search-bar"
      />
    </ModalWrapper>
  )
}

const ListSkeleton = () => (
  <View accessible accessibilityRole="progressbar" accessibilityLabel="Loading">
    {Array.from({length: ROWS_WHILE_LOADING}, (_, index) => (
      <AssetPickerListItemSkeleton key={index} />
    ))}
  </View>
)

const MoreIndicator = () => (
  <ActivityIndicator
    color={colors.primary}
    style={{marginVertical: 25}}
    accessibilityLabel="Loading"
    testID="fetching-more-indicator"
  />
)
