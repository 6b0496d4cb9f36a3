import {StyleSheet, View} from 'react-native'

import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getStatusIconSvg} from '@/assets/statusIcon'

import {AssetKeyPad, AssetUnplugged} from './glyphs'

type Props = {asset?: Partial<AssetRecord>; assetStatus?: Partial<AssetStatusRecord>}

export function AssetStatusIcons({asset = {}, assetStatus = {}}: Props) {
  const status = {...asset.asset_status, ...assetStatus} as AssetStatusRecord
  return (
    <View style={styles.row}>
      {asset.keypad && <AssetKeyPad />}
      {status.unplugged && <AssetUnplugged />}
      {getStatusIconSvg({...asset, asset_status: status}, undefined, 20, 20)}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', justifyContent: 'flex-end', gap: 3, paddingRight: 3},
})
