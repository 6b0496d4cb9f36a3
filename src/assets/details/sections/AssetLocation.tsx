import {StyleSheet, View} from 'react-native'

import type {AssetRecord} from '@/api-types/assets'
import {AssetMarker} from '@/assets/details/AssetMarker'
import {isValidLocation} from '@/assets/distances'
import {MapSurface} from '@/platform/map'
import {Touchable} from '@/ui-kit/Touchable'
import {openMap} from '@/utils/mapLinks'

export const LATITUDE_DELTA = 0.005
export const LONGITUDE_DELTA = 0.0005

/** A small map that shows where the machine is. A press opens the phone's own map app. */
export function AssetLocation({asset}: {asset: AssetRecord}) {
  const place = asset.asset_status?.location
  if (!isValidLocation(place)) return null
  const {latitude, longitude} = place
  return (
    <View style={styles.card}>
      <MapSurface
        style={StyleSheet.absoluteFill}
        region={{latitude, longitude, latitudeDelta: LATITUDE_DELTA, longitudeDelta: LONGITUDE_DELTA}}
      >
        <AssetMarker asset={asset} place={place} />
      </MapSurface>
      {/* Lies over the map, so that a swipe scrolls the page and not the map. */}
      <Touchable
        style={StyleSheet.absoluteFill}
        onPress={() => void openMap({latitude, longitude})}
        accessibilityLabel="Show on the map"
      />
    </View>
  )
}

const styles = StyleSheet.create({card: {height: 150}})
