import type {ReactNode} from 'react'
import {Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle} from 'react-native'

import {useOpenWorkOrderCount} from '@/api/queries/openWorkOrderCount'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getAssetName, getMakeModel} from '@/assets/assetHelpers'
import {canOpen, type Navigation} from '@/components/canOpen'
import {useAppSelector} from '@/store/hooks'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {AssetPhoto} from './AssetPhoto'
import {AssetStatusIcons} from './AssetStatusIcons'
import {NoTracker} from './glyphs'
import {getAddress, getGeofenceFromAssetStatus} from './places'

export type AssetLinkProps = {
  asset?: AssetRecord
  /** The live status. Without it, the card shows the status within `asset`. */
  assetStatus?: Partial<AssetStatusRecord>
  openWorkOrderStatusCounts?: number
  /** Draws a smaller card, for lists. */
  isListItem?: boolean
  selected?: boolean
  showArrow?: boolean
  showAssetPhoto?: boolean
  showOpenWorkOrderCount?: boolean
  /** A tap on the photo shows it on the whole screen. */
  showPhotoPreviewIfPressed?: boolean
  imagePreviewOnPress?: () => void
  /** Replaces everything else that a tap does: `assetOnPress`, `navigation` and `callback` are then ignored. */
  onPress?: () => void
  /** With it, a tap opens the asset's details. */
  navigation?: Navigation
  assetOnPress?: (assetId: number) => void
  /** Runs last after a tap. It doesn't make the card pressable by itself. */
  callback?: () => void
  containerStyle?: StyleProp<ViewStyle>
}

const ASSET_ROUTE = 'AssetDetailsStack'

/** Returns what a tap on the card does, or undefined if the card can't be pressed. */
function getPress({
  asset,
  onPress,
  navigation,
  assetOnPress,
  callback,
}: AssetLinkProps & {asset: AssetRecord}) {
  if (onPress) return onPress
  const opensAsset = canOpen(navigation, ASSET_ROUTE)
  if (!opensAsset && !assetOnPress) return undefined
  return () => {
    assetOnPress?.(asset.asset_id)
    if (opensAsset) {
      navigation?.navigate(ASSET_ROUTE, {screen: 'AssetDetails', params: {assetId: asset.asset_id}})
    }
    callback?.()
  }
}

/** A card that shows an asset in a few lines. */
export function AssetLink({asset, ...props}: AssetLinkProps) {
  return asset ? <AssetCard {...props} asset={asset} /> : null
}

function AssetCard(props: AssetLinkProps & {asset: AssetRecord}) {
  const {
    asset,
    isListItem = false,
    showArrow = true,
    showAssetPhoto = true,
    showOpenWorkOrderCount = true,
  } = props
  const {colors} = useAppTheme()
  const {selectedListItem, negative} = useSurface()
  const geofences = useAppSelector(state => state.geofences.byGeofenceId)
  const status = props.assetStatus ?? asset.asset_status
  const press = getPress(props)

  const openCount = showOpenWorkOrderCount && props.openWorkOrderStatusCounts
  const codeCount = asset.diagnostic_codes?.length
  const counts = [openCount && `${openCount} Work Order(s)`, codeCount && `${codeCount} DTCs`].filter(Boolean)

  const lineStyle = {fontSize: normalizeText(isListItem ? 10 : 12), color: colors.onSurfaceVariant}
  const line = (content: ReactNode) => (content ? <Text style={lineStyle}>{content}</Text> : null)
  const photo = showAssetPhoto && (
    <AssetPhoto
      asset={asset}
      isListItem={isListItem}
      showPhotoPreviewIfPressed={props.showPhotoPreviewIfPressed}
      imagePreviewOnPress={props.imagePreviewOnPress}
    />
  )
  const hasOwnPress = props.showPhotoPreviewIfPressed
  const padding = {paddingVertical: isListItem ? 5 : 10}
  const Container = press ? Pressable : View

  return (
    <View
      style={[
        styles.row,
        {backgroundColor: props.selected ? selectedListItem : colors.surface},
        !isListItem && [styles.card, {borderColor: colors.outlineVariant}],
        props.containerStyle,
      ]}
    >
      {/* A photo with its own press must lie outside the card's touch area, or screen readers would miss it. */}
      {photo && hasOwnPress && <View style={[styles.photo, padding]}>{photo}</View>}
      <Container
        style={[
          styles.row,
          styles.filling,
          padding,
          showAssetPhoto && (hasOwnPress ? styles.afterPhoto : styles.aroundPhoto),
        ]}
        accessible
        {...(press && {onPress: press, accessibilityRole: 'button'})}
      >
        {!hasOwnPress && photo}
        <View style={styles.filling}>
          <View style={styles.row}>
            <Text
              style={[styles.name, {fontSize: normalizeText(isListItem ? 12 : 14), color: colors.onSurface}]}
              numberOfLines={1}
            >
              {getAssetName(asset)}
            </Text>
            {asset.tracker_id ? (
              <AssetStatusIcons asset={asset} assetStatus={props.assetStatus} />
            ) : (
              <NoTracker />
            )}
          </View>
          {line(getMakeModel(asset))}
          {line(getGeofenceFromAssetStatus(status, Object.values(geofences)) || getAddress(status, asset))}
          {counts.length > 0 && <Text style={[lineStyle, {color: negative}]}>{counts.join(' • ')}</Text>}
        </View>
        {showArrow && press && <Icon name="chevron-right" type="light" />}
      </Container>
    </View>
  )
}

const NO_STATUS = {}

type ConnectedProps = Omit<AssetLinkProps, 'asset' | 'assetStatus' | 'openWorkOrderStatusCounts'> & {
  asset: AssetRecord
  /** Shows no busy overlay while the open work orders are counted. */
  fetchSilently?: boolean
}

/** An asset's card that looks up the live status and the number of open work orders itself. */
export function AssetLinkConnected({
  asset,
  fetchSilently = false,
  showOpenWorkOrderCount = true,
  ...props
}: ConnectedProps) {
  const status = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[asset.asset_id])
  const openWorkOrders = useOpenWorkOrderCount(asset.asset_id, {
    enabled: showOpenWorkOrderCount,
    isSilent: fetchSilently,
  })
  return (
    <AssetLink
      {...props}
      asset={asset}
      showOpenWorkOrderCount={showOpenWorkOrderCount}
      assetStatus={status ?? NO_STATUS}
      openWorkOrderStatusCounts={openWorkOrders}
    />
  )
}

export default AssetLink

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  card: {borderTopWidth: StyleSheet.hairlineWidth, borderBottomWidth: StyleSheet.hairlineWidth},
  photo: {paddingLeft: 15},
  aroundPhoto: {paddingHorizontal: 15},
  afterPhoto: {paddingRight: 15},
  filling: {flex: 1},
  name: {flex: 1, fontWeight: 'bold'},
})
