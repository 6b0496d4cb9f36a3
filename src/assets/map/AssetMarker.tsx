import {memo} from 'react'
import {StyleSheet, View} from 'react-native'
import Svg from 'react-native-svg'

import type {AssetPoint} from '@/assets/fleet/assetPoints'
import {mapSingleAsset} from '@/assets/fleet/mapAsset'
import {useMapAsset} from '@/assets/fleet/searches'
import {getColorFromStatus} from '@/assets/fleet/statusLook'
import {MapMarker} from '@/platform/map'
import {lightTheme} from '@/ui-kit/theme/themes'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {AssetStatusIndicator} from './AssetStatusIndicator'
import {MapMarkerZIndices} from './markerLook'

type Props = {item: AssetPoint; onPress: (item: AssetPoint) => void}

const SIZE = 16

/** The marker of one machine. It appears after the service has told what the machine is doing. */
export const AssetMarker = memo(function AssetMarker({item, onPress}: Props) {
  const {data} = useMapAsset({variables: {id: item.properties.assetId}})
  if (!data?.asset) return null

  const {id, title, status} = mapSingleAsset(data.asset)
  // The light theme, because the map is light in both themes.
  const {marker, label} = getColorFromStatus(status?.color, lightTheme)
  const [longitude, latitude] = item.geometry.coordinates
  return (
    <MapMarker
      coordinate={{latitude, longitude}}
      zIndex={MapMarkerZIndices.Asset}
      onPress={() => onPress(item)}
      accessibilityLabel={[title, status?.label].filter(Boolean).join(', ')}
      testID={`asset-marker-${id}`}
    >
      <View style={styles.target}>
        <Svg width={SIZE} height={SIZE} viewBox="0 0 67 67">
          <AssetStatusIndicator status={status?.label} markerColor={marker} labelColor={label} />
        </Svg>
      </View>
    </MapMarker>
  )
})

const styles = StyleSheet.create({
  target: {width: MIN_TOUCH_SIZE, height: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
})
