import {useQuery} from '@tanstack/react-query'
import {useEffect, useRef, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getLocationFromAsset} from '@/assets/assetHelpers'
import {AssetMarker} from '@/assets/details/AssetMarker'
import {isValidLocation} from '@/assets/distances'
import {useLocation} from '@/components/location/LocationContext'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'
import {MapMarker, MapSurface} from '@/platform/map'
import type {LatLng, MapHandle} from '@/platform/map.types'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {colors} from '@/ui-kit/colors'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {typography} from '@/ui-kit/typography'

import type {DetailsScreenProps} from '../routes'

export const MAP_PADDING = {top: 35, left: 35, right: 35, bottom: 35}
/** The map shows only the region where the machine is. To find the way, users open the maps app of their phone. */
const MAX_ZOOM = 10
const AROUND_ASSET = {latitudeDelta: 0.5, longitudeDelta: 0.5}

const NOT_LOADED = 'The asset could not be loaded.'

/**
 * Loads an asset and its status. An asset without a tracker has no status, so a refusal of the status is no failure.
 */
const loadPlace =
  (assetId: number): AppThunk<Promise<true>> =>
  async dispatch => {
    await Promise.all([
      dispatch(loadAsset(assetId)),
      dispatch(fetchAssetStatusByAssetId(assetId)).catch(error => {
        if (!isRefusal(error)) throw error
      }),
    ])
    return true
  }

/** The screen with a map of the machine and the user. */
export function AssetMapView({navigation, route}: DetailsScreenProps<'WorkOrderDetailsAssetMap'>) {
  const theme = useAppTheme()
  const dispatch = useAppDispatch()
  const assetId = Number(route.params.assetId)
  const asset = useAppSelector(({assets}) => assets.assets[assetId])
  const status = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[assetId])
  const pin = {...asset, asset_status: {...asset?.asset_status, ...status} as AssetStatusRecord}
  const place = getLocationFromAsset(pin)
  // A notification may open this screen first. Otherwise the work order below this screen loads the place.
  const {error, isPending, refetch} = useQuery({
    queryKey: ['asset-on-map', assetId],
    queryFn: () => dispatch(loadPlace(assetId)),
    enabled: !isValidLocation(place),
    gcTime: 0,
  })

  const drawInstead = () => {
    if (isRefusal(error)) return <Notice text={refusalOf(error) ?? NOT_LOADED} />
    if (error) return <TryAgain text={NOT_LOADED} onPress={() => void refetch()} />
    if (isPending) return <CentredSpinner size="large" accessibilityLabel="Loading" />
    return <Notice text="The location of this asset is not known." />
  }
  return (
    <View style={[styles.screen, {backgroundColor: theme.colors.background}]}>
      <ScreenHeader title="Asset Map" navigation={navigation} />
      {isValidLocation(place) ? <AssetMap pin={pin} place={place} /> : drawInstead()}
    </View>
  )
}

function AssetMap({pin, place}: {pin: Partial<AssetRecord>; place: LatLng}) {
  const map = useRef<MapHandle>(null)
  const [isReady, setIsReady] = useState(false)
  const userPlace = useLocation().location?.coords
  const hasFitted = useRef(false)

  // Do this only once. After that, the user decides what the map shows.
  useEffect(() => {
    if (!isReady || hasFitted.current || !isValidLocation(userPlace)) return
    map.current?.fitToCoordinates([place, userPlace], {edgePadding: MAP_PADDING, animated: false})
    hasFitted.current = true
  }, [isReady, place, userPlace])

  return (
    <MapSurface
      ref={map}
      style={styles.screen}
      initialRegion={{...place, ...AROUND_ASSET}}
      maxZoomLevel={MAX_ZOOM}
      userLocation={userPlace}
      onMapReady={() => setIsReady(true)}
    >
      <AssetMarker asset={pin} place={place} />
      {isValidLocation(userPlace) && (
        <MapMarker coordinate={userPlace} accessibilityLabel="You" testID="userBubble">
          <View style={styles.aboveDot}>
            <View style={styles.bubble}>
              <Text style={styles.you}>You</Text>
            </View>
          </View>
        </MapMarker>
      )}
    </MapSurface>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  aboveDot: {paddingBottom: 44},
  bubble: {paddingHorizontal: 8, borderRadius: 12, opacity: 0.8, backgroundColor: colors.primaryBlue},
  you: {...typography.textS, ...typography.semiBold, letterSpacing: 1, color: colors.white},
})
