import {StyleSheet, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {AssetRecord} from '@/api-types/assets'
import type {UserRecord} from '@/api-types/people'
import {getAssetGoogleMapURL, getAssetName} from '@/assets/assetHelpers'
import {Button} from '@/components/Button'
import {colors} from '@/ui-kit/colors'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {getFullName} from '@/utils/getFullName'

import {ShareIcon} from './glyphs'
import {isHired} from './isHired'
import {share} from './Share'

type Props = {
  asset?: Partial<AssetRecord>
  findOpenInspection: (assetId: number, branchId?: number | null) => void
  user?: Partial<UserRecord>
  distanceFromAssetInMiles?: number
  screenName?: string
}

const {touchInspect, touchShareAsset} = AnalyticsEventCatalog.events.assetDetails

/** The buttons "Inspect" and "Share". An asset on rent from another company has no "Inspect". */
export function AssetActions({
  asset = {},
  findOpenInspection,
  user,
  distanceFromAssetInMiles,
  screenName = '',
}: Props) {
  const {dark, colors: theme} = useAppTheme()
  const ground = dark ? {backgroundColor: theme.surfaceVariant} : undefined
  const color = dark ? theme.primary : colors.primary
  const {asset_id, branch_id, _isTSPOwned} = asset
  // Shown until the owner is known, too. If it appeared later, "Share" would move away under the user's finger.
  const hasInspect = _isTSPOwned === undefined || !isHired(asset)
  const touch = {asset_id: `${asset_id ?? ''}`, distance_in_miles: distanceFromAssetInMiles}

  const inspect = () => {
    touchInspect(touch)
    if (asset_id) findOpenInspection(asset_id, branch_id)
  }

  const shareLocation = () => {
    touchShareAsset(touch)
    const name = getAssetName(asset)
    const message = `${getFullName(user)} would like to share Asset ${name} location with you. ${getAssetGoogleMapURL(asset) ?? ''}`
    const content = {message, title: `Share Asset ${name} location`}
    share({content, screen: screenName}).catch(() => {}) // the user sees that no share sheet has opened
  }

  return (
    <View style={[styles.strip, {backgroundColor: theme.surface}]}>
      {hasInspect && (
        <Button
          title="Inspect"
          buttonType="primaryInvert"
          leftIcon={{name: 'clipboard-list', type: 'light', size: 22, color}}
          titleStyle={[styles.title, {color}]}
          containerViewStyle={styles.button}
          buttonStyle={ground}
          onPress={inspect}
        />
      )}
      <Button
        title="Share"
        buttonType="primaryInvert"
        leftIcon={<ShareIcon width={22} height={22} color={color} />}
        titleStyle={[styles.title, {color}]}
        containerViewStyle={[styles.button, !hasInspect && styles.wide]}
        buttonStyle={ground}
        onPress={shareLocation}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  strip: {flexDirection: 'row', justifyContent: 'space-between', padding: 10},
  button: {marginHorizontal: 0},
  wide: {flex: 1},
  title: {fontSize: 14},
})
