import {useEffect, useRef} from 'react'
import {ScrollView, StyleSheet, useWindowDimensions, View} from 'react-native'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {AssetContainerEmptyMessage} from '@/assets/AssetContainerEmptyMessage'
import {getDistanceInMiles, type Place} from '@/assets/distances'
import {AssetFilterModal} from '@/assets/filters/AssetFilterModal'
import type {AssetPoint} from '@/assets/fleet/assetPoints'
import type {MapAsset} from '@/assets/fleet/mapAsset'
import {MURRICA, withRoomBelow} from '@/assets/fleet/regions'
import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {useMap} from '@/assets/fleet/useMap'
import {AssetContainerActiveAsset} from '@/assets/list/AssetContainerActiveAsset'
import {AssetList} from '@/assets/list/AssetList'
import {AssetListHeader} from '@/assets/list/AssetListHeader'
import {AssetListItemSkeleton} from '@/assets/list/AssetListItem'
import {PAGE_SIZE} from '@/assets/list/useAssetPages'
import {useStableCallback} from '@/assets/useStableCallback'
import {canOpen, type Navigation} from '@/components/canOpen'
import {useLocation} from '@/components/location/LocationContext'
import {TryAgain} from '@/components/TryAgain'
import type {MapHandle} from '@/platform/map.types'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {useInsets} from '@/ui-kit/insets'
import type {SheetHandle} from '@/ui-kit/Sheet'

import {AssetContainerMapActions} from './AssetContainerMapActions'
import {AssetContainerPageHeader} from './AssetContainerPageHeader'
import {AssetSheet} from './AssetSheet'
import {FleetMap} from './FleetMap'
import {MapFailure} from './MapFailure'
import {HIDDEN, useAssetBottomSheet} from './useAssetBottomSheet'
import {useFoundAssets} from './useFoundAssets'

const ADD_ASSET_ROUTE = 'AddAssetStack'
const HALF_HEIGHT = 2
/** The height of the card for the pressed asset, with the space around it. Most cards are this high. */
const CARD_HEIGHT = 190
/** The height of the list when only its head is visible. */
const HEAD_HEIGHT = 90
const NOWHERE: AssetPoint[] = []
const {touchMapPin, touchAssetListItem, touchFilters, touchAddAsset} = AnalyticsEventCatalog.events.map

const StyledViewPage = styled.View`
  flex: 1;
  background-color: ${({theme}) => theme.colors.surface};
`

type Props = {navigation: Navigation & {goBack: () => void}}

/** The screen with the fleet: a map, and a list that lies over it. */
export function AssetContainer({navigation}: Props) {
  const dispatch = useAppDispatch()
  const {top} = useInsets()
  const {coords} = useLocation().location ?? {}
  const {query, variables} = useAssetFilters()
  const sheet = useAssetBottomSheet()
  const filterModal = useRef<SheetHandle>(null)
  const mapRef = useRef<MapHandle>(null)
  const window = useWindowDimensions()
  const map = useMap(mapRef, (region, isOneAsset) => {
    const listShare = Math.max(HEAD_HEIGHT / window.height, sheet.coveredShare)
    return withRoomBelow(region, isOneAsset ? CARD_HEIGHT / window.height : listShare, window)
  })
  const found = useFoundAssets({
    onPlaces: map.setAssetsCenter,
    onPlacesFailed: () => sheet.setActiveSnapPoint(HALF_HEIGHT),
  })
  const {assets, totalAssetCount, isListLoading, hasListFailed} = found
  const {mapState, handleSearchChange} = map
  // After each change of the search, the map shows the assets that it finds.
  useEffect(() => handleSearchChange(), [variables, handleSearchChange])
  /** Whether the card of the pressed asset is shown. It replaces the list. */
  const hasCard = Boolean(mapState.activeAssetId)

  const touched = (assetId: number | string, place: Place) => ({
    asset_id: assetId,
    distance_in_miles: getDistanceInMiles(coords, place),
    number_of_assets_fetched: found.fetchedCount,
    query,
  })
  const pressMarker = useStableCallback((item: AssetPoint) => {
    const [longitude, latitude] = item.geometry.coordinates
    touchMapPin(touched(item.properties.assetId, {latitude, longitude}))
    map.onAssetMarkerPress(item)
  })
  const closeActiveAsset = () => {
    map.onAssetMarkerPress()
    sheet.restoreBottomSheet()
  }
  const openAsset = useStableCallback(({id, coordinates}: MapAsset) => {
    touchAssetListItem(touched(id, coordinates))
    navigation.navigate('AssetDetailsStack', {screen: 'AssetDetails', params: {assetId: Number(id)}})
  })
  const touchMap = () => {
    sheet.collapseBottomSheet()
    map.onTouchMap()
  }
  const changeSearch = () => {
    sheet.restoreBottomSheet()
    handleSearchChange()
  }
  const addAsset = () => {
    touchAddAsset()
    navigation.navigate(ADD_ASSET_ROUTE)
  }
  const presentFilterModal = () => {
    touchFilters()
    sheet.hideBottomSheet()
    if (hasCard) map.onAssetMarkerPress()
    filterModal.current?.setModalVisible(true)
  }
  const refetch = async () => {
    const hasCome = await found.reload()
    if (!hasCome) dispatch(displayToast('The assets could not be loaded. Please try again.', 'error'))
    return hasCome
  }

  const drawList = () => {
    if (assets) {
      return (
        <AssetList
          initialAssets={assets}
          totalAssets={totalAssetCount}
          isLoading={isListLoading}
          isVisible={sheet.isAssetListVisible && !hasCard}
          refetch={refetch}
          onPressAsset={openAsset}
          ListEmptyComponent={
            <AssetContainerEmptyMessage
              errorMessage="No Assets found for the currently selected filters or search term."
              buttonText="Open Filters"
              buttonOnPress={presentFilterModal}
            />
          }
        />
      )
    }
    if (hasListFailed) {
      return <TryAgain text="The assets could not be loaded." onPress={() => void found.reload()} />
    }
    return (
      <ScrollView>
        {Array.from({length: PAGE_SIZE}, (_, index) => (
          <AssetListItemSkeleton key={index} />
        ))}
      </ScrollView>
    )
  }

  return (
    <StyledViewPage style={{paddingTop: top}} testID="asset-container">
      <AssetContainerPageHeader
        goBack={navigation.goBack}
        onOpenFilters={presentFilterModal}
        onSearchPressIn={sheet.collapseBottomSheet}
        onChangeSearch={changeSearch}
      />
      <View style={styles.rest}>
        <FleetMap
          mapRef={mapRef}
          map={map}
          // The first assets are drawn only after the map has moved to them. Otherwise it would draw them twice.
          points={mapState.assetsCenter === MURRICA ? NOWHERE : found.points}
          isLoading={found.isMapLoading}
          onTouchStart={touchMap}
          onPressMarker={pressMarker}
        />
        <AssetContainerMapActions {...mapState} {...map} />
        <AssetContainerActiveAsset
          activeAssetId={mapState.activeAssetId}
          onPressAsset={openAsset}
          onClose={closeActiveAsset}
        />
        <AssetSheet
          sheet={hasCard ? {...sheet, activeSnapPoint: HIDDEN} : sheet}
          head={
            <AssetListHeader
              totalAssetCount={totalAssetCount}
              loading={isListLoading}
              hasFailed={hasListFailed}
              isAssetListVisible={sheet.isAssetListVisible}
              setActiveSnapPoint={sheet.setActiveSnapPoint}
              pressAddAsset={canOpen(navigation, ADD_ASSET_ROUTE) ? addAsset : undefined}
            />
          }
        >
          {drawList()}
        </AssetSheet>
        {/* If the list has failed, too, the failure is shown there. */}
        {found.hasMapFailed && !hasListFailed && <MapFailure tryAgain={() => void found.reload()} />}
      </View>
      <AssetFilterModal
        bottomSheetModalRef={filterModal}
        onCloseFilterModal={sheet.restoreBottomSheet}
        loading={isListLoading}
        totalAssetCount={totalAssetCount}
        hasFailed={hasListFailed}
      />
    </StyledViewPage>
  )
}

const styles = StyleSheet.create({rest: {flex: 1}})
