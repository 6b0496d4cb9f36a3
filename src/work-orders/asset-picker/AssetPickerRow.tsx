import {memo} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import type {AssetRecord} from '@/api-types/assets'
import {getMakeModel} from '@/assets/assetHelpers'
import {AssetPhoto} from '@/assets/details/AssetPhoto'
import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

type Props = {
  asset: AssetRecord
  isSelected: boolean
  onPress: (asset: AssetRecord, wasSelected: boolean) => void
}

export const AssetPickerRow = memo(function AssetPickerRow({asset, isSelected, onPress}: Props) {
  const styles = useStyles()
  const {asset_id, custom_name, vin, serial_number} = asset
  const description = [getMakeModel(asset), vin || serial_number || asset_id].filter(Boolean).join(' • ')
  return (
    <Touchable
      style={styles.row}
      onPress={() => onPress(asset, isSelected)}
      accessibilityState={{selected: isSelected}}
      testID={`asset-picker-row-${asset_id}`}
    >
      <AssetPhoto asset={asset} isListItem />
      <View style={styles.texts}>
        <Text style={styles.name} numberOfLines={1}>
          {custom_name}
        </Text>
        <Text style={styles.description} numberOfLines={2}>
          {description}
        </Text>
      </View>
      {isSelected && <Icon name="check" size={20} color={colors.primary} accessibilityLabel="Selected" />}
    </Touchable>
  )
})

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
  name: {color: colors.text, fontSize: normalizeText(14), fontWeight: '600'},
  description: {color: colors.cvGray700, fontSize: normalizeText(12)},
}))
