import {StyleSheet, useWindowDimensions} from 'react-native'
import {Surface} from 'react-native-paper'

import type {MapAsset} from '@/assets/fleet/mapAsset'
import {CloseCircleFillIcon} from '@/ui-kit/icons/iconKit'
import {useInsets} from '@/ui-kit/insets'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable} from '@/ui-kit/Touchable'

import {AssetListItem} from './AssetListItem'

type Props = {
  activeAssetId: number | null
  onPressAsset: (asset: MapAsset) => void
  onClose: () => void
}

const CLOSE_SIZE = 20
const WIDEST = 608

/** The card of the asset whose marker was pressed on the map. */
export function AssetContainerActiveAsset({activeAssetId, onPressAsset, onClose}: Props) {
  const {colors} = useAppTheme()
  const {bottom} = useInsets()
  const {width} = useWindowDimensions()
  if (!activeAssetId) return null
  // Not `maxWidth`: on iPads, a surface would limit only its content, not itself.
  const side = Math.max(16, (width - WIDEST) / 2)
  const place = {left: side, right: side, bottom: bottom + 24}
  return (
    <Surface style={[styles.card, place, {backgroundColor: colors.surface}]} elevation={3}>
      <AssetListItem assetId={activeAssetId} onPressAsset={onPressAsset} />
      <Touchable
        style={[styles.close, {backgroundColor: colors.surface}]}
        drawnWidth={CLOSE_SIZE}
        drawnHeight={CLOSE_SIZE}
        onPress={onClose}
        accessibilityLabel="Close"
      >
        <CloseCircleFillIcon
          width={CLOSE_SIZE}
          height={CLOSE_SIZE}
          fill={colors.onSurface}
          testID="close-line-icon"
        />
      </Touchable>
    </Surface>
  )
}

const styles = StyleSheet.create({
  card: {position: 'absolute', borderRadius: 8},
  close: {position: 'absolute', top: -CLOSE_SIZE / 2, left: -CLOSE_SIZE / 2, borderRadius: CLOSE_SIZE / 2},
})
