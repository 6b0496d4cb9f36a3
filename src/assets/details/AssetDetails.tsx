import {useEffect, useEffectEvent} from 'react'
import {StyleSheet, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getDistanceInMiles} from '@/assets/distances'
import {LineTryAgain} from '@/components/LineTryAgain'
import {useLocation} from '@/components/location/LocationContext'
import {useFlagsAtOpening} from '@/flags/LaunchDarklyProvider'
import {useAuth} from '@/identity/useAuth'
import {device} from '@/platform/device'

import {AssetActions} from './AssetActions'
import {AssetLinkConnected} from './AssetLink'
import type {AssetDetailsNavigation} from './routes'
import {AssetAdditionalDetails} from './sections/AssetAdditionalDetails'
import {AssetInfo} from './sections/AssetInfo'
import {AssetInfoLinks} from './sections/AssetInfoLinks'
import {AssetInfoV2} from './sections/AssetInfoV2'
import {AssetLocation} from './sections/AssetLocation'
import {AssetService} from './sections/AssetService'
import {AssetStatus} from './sections/AssetStatus'
import {useOpenInspection} from './useOpenInspection'

type Props = {
  navigation: AssetDetailsNavigation
  /** The asset with its live status in `asset_status`. */
  asset: AssetRecord
  assetStatus?: AssetStatusRecord
  hasStatusFailed: boolean
  reload: () => void
}

export function AssetDetails({navigation, asset, assetStatus, hasStatusFailed, reload}: Props) {
  const flags = useFlagsAtOpening()
  const {user} = useAuth()
  const {location} = useLocation()
  const openInspection = useOpenInspection(navigation)
  const {asset_id} = asset
  const distance = getDistanceInMiles(location?.coords, assetStatus?.location)

  const reportPage = useEffectEvent(() =>
    AnalyticsEventCatalog.events.assetDetails.assetDetailsPageLoaded({
      asset_id: String(asset_id),
      distance_in_miles: distance,
    }),
  )
  useEffect(() => reportPage(), [])

  const ways = {navigation, asset, distanceFromAssetInMiles: distance}
  const overview = (
    <>
      <AssetLocation asset={asset} />
      <AssetLinkConnected asset={asset} showPhotoPreviewIfPressed showArrow={false} fetchSilently />
      <AssetActions
        asset={asset}
        findOpenInspection={openInspection}
        user={user}
        distanceFromAssetInMiles={distance}
        screenName="AssetDetails"
      />
      <AssetInfoLinks {...ways} />
      {hasStatusFailed && <LineTryAgain text="The live status could not be loaded." onPress={reload} />}
      <AssetStatus {...ways} />
      <AssetService assetId={asset_id} assetStatus={assetStatus} navigation={navigation} />
    </>
  )
  const particulars = flags?.AmbrelEditAssetV2 ? (
    <>
      <AssetInfoV2 asset={asset} navigation={navigation} />
      <AssetAdditionalDetails asset={asset} assetStatus={assetStatus} navigation={navigation} />
    </>
  ) : (
    <AssetInfo asset={asset} assetStatus={assetStatus} distanceFromAssetInMiles={distance} />
  )

  if (!device.isTablet()) {
    return (
      <>
        {overview}
        {particulars}
      </>
    )
  }
  return (
    <View style={styles.columns}>
      <View style={styles.column}>{overview}</View>
      <View style={styles.column}>{particulars}</View>
    </View>
  )
}

const styles = StyleSheet.create({columns: {flexDirection: 'row', gap: 16}, column: {flex: 1}})
