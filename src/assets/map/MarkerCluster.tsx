import {memo} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import type {AssetCluster} from '@/assets/fleet/clusters'
import {MapMarker} from '@/platform/map'
import type {Region} from '@/platform/map.types'
import {colors} from '@/ui-kit/colors'
import {normalizeText} from '@/ui-kit/normalizeText'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import {getClusterBackgroundColor, getClusterMarkerSize, MapMarkerZIndices} from './markerLook'

type Props = {cluster: AssetCluster; onPress: (region: Region) => void}

/** The badge for machines that are too near to each other for separate markers. */
export const MarkerCluster = memo(function MarkerCluster({cluster, onPress}: Props) {
  const [longitude, latitude] = cluster.geometry.coordinates
  const {point_count: count, getExpansionRegion} = cluster.properties
  return (
    <MapMarker
      coordinate={{latitude, longitude}}
      zIndex={MapMarkerZIndices.Cluster}
      onPress={() => onPress(getExpansionRegion())}
      accessibilityLabel={`${count} assets`}
      testID="marker-cluster"
    >
      <View style={styles.target}>
        <View
          style={[
            styles.badge,
            getClusterMarkerSize(count),
            {backgroundColor: getClusterBackgroundColor(count)},
          ]}
          testID="marker-cluster-display-container"
        >
          <Text style={styles.count}>{count}</Text>
        </View>
      </View>
    </MapMarker>
  )
})

const styles = StyleSheet.create({
  target: {
    minWidth: MIN_TOUCH_SIZE,
    minHeight: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: {alignItems: 'center', justifyContent: 'center', zIndex: 4},
  count: {color: colors.white, fontSize: normalizeText(14), fontWeight: '600'},
})
