import {StyleSheet, View} from 'react-native'

import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getStatusCode, type StatusCode} from '@/assets/assetStatus'
import {getStatusIconSvg} from '@/assets/statusIcon'

import {AssetKeyPad, AssetUnplugged} from './glyphs'

type Props = {asset?: Partial<AssetRecord>; assetStatus?: Partial<AssetStatusRecord>}

/** What screen readers say for each status. The filters of the fleet use these words, too. */
const NAMES: Record<StatusCode, string> = {
  'asset-off': 'Off',
  'asset-bluetooth-node': 'Off',
  'asset-running': 'Running',
  'asset-heading': 'Driving',
  'asset-idling': 'Idling',
  'asset-being-hauled': 'Being Hauled',
  'asset-not-communicating': 'Unknown',
}

export function AssetStatusIcons({asset = {}, assetStatus = {}}: Props) {
  const status = {...asset.asset_status, ...assetStatus} as AssetStatusRecord
  const names = [
    asset.keypad && 'Keypad',
    status.unplugged && 'Unplugged',
    NAMES[getStatusCode(asset, status)],
  ]
  return (
    <View
      style={styles.row}
      collapsable={false}
      accessibilityRole="image"
      accessibilityLabel={names.filter(Boolean).join(', ')}
    >
      {asset.keypad && <AssetKeyPad />}
      {status.unplugged && <AssetUnplugged />}
      {getStatusIconSvg({...asset, asset_status: status}, undefined, 20, 20)}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', justifyContent: 'flex-end', gap: 3, paddingRight: 3},
})
