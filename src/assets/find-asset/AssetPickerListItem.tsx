import {memo} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import type {AssetRecord} from '@/api-types/assets'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {Skeleton} from '@/ui-kit/Skeleton'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

import {getAssetName, getMakeModel} from '../assetHelpers'
import {AssetPhoto} from '../details/AssetPhoto'
import {Highlighted} from './Highlighted'

export type Listed = Partial<AssetRecord> & {
  asset_id: number
  /** Make and model as text. Only recently opened assets have it, because they are stored on the device. */
  make_model?: string
}

type Props<Asset extends Listed> = {
  asset: Asset
  /** Shown in bold wherever it occurs. */
  searchText?: string
  isSelected?: boolean
  onPress: (asset: Asset, wasSelected: boolean) => void
}

function ListItem<Asset extends Listed>({asset, searchText, isSelected = false, onPress}: Props<Asset>) {
  const styles = useStyles()
  const {asset_id, vin, serial_number, make_model = getMakeModel(asset)} = asset
  const description = [make_model, vin || serial_number || asset_id].filter(Boolean).join(' • ')
  return (
    <Touchable
      style={styles.row}
      onPress={() => onPress(asset, isSelected)}
      accessibilityState={{selected: isSelected}}
      testID={`asset-picker-list-item-${asset_id}`}
    >
      <AssetPhoto asset={asset} isListItem />
      <View style={styles.texts}>
        <Text style={[styles.name, Boolean(searchText) && styles.searchedName]} numberOfLines={1}>
          <Highlighted text={getAssetName(asset)} searchText={searchText} />
        </Text>
        <Text style={styles.description} numberOfLines={2}>
          <Highlighted text={description} searchText={searchText} />
        </Text>
      </View>
      {isSelected && <Icon name="check" size={20} color={colors.primary} accessibilityLabel="Selected" />}
    </Touchable>
  )
}

/** A row for one asset in a list from which the user chooses. */
export const AssetPickerListItem = memo(ListItem) as typeof ListItem

/** A placeholder for a row while the search runs. */
export function AssetPickerListItemSkeleton() {
  const styles = useStyles()
  return (
    <View style={styles.row} testID="asset-picker-list-item-skeleton">
      <Skeleton shape="circle" borderRadius={27.5} width={55} height={55} />
      <View style={[styles.texts, styles.bars]}>
        <Skeleton height={14} />
        <Skeleton height={14} size="large" />
      </View>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 15,
    paddingVertical: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  texts: {flex: 1, gap: 2},
  bars: {gap: 8},
  name: {color: colors.text, fontSize: normalizeText(14), fontWeight: '600'},
  searchedName: {fontWeight: '400'},
  description: {color: colors.cvGray700, fontSize: normalizeText(12)},
}))
