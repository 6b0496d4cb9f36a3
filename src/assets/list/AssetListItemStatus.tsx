import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import type {StatusIndicator} from '@/assets/fleet/records'
import {getChipColors} from '@/assets/fleet/statusLook'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

export function AssetListItemStatus({label, color}: StatusIndicator) {
  const {color: textColor, ...boxColors} = getChipColors(color, useAppTheme())
  return (
    <View style={[styles.chip, boxColors]} testID="asset-list-item-status">
      <Text variant="bodySmall" style={{color: textColor}} testID="asset-list-item-status-label">
        {label}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  chip: {alignSelf: 'center', paddingHorizontal: 6, paddingVertical: 2, borderWidth: 0.5, borderRadius: 4},
})
