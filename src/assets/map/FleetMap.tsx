import {type RefObject, useEffect} from 'react'
import {StyleSheet, View} from 'react-native'

import type {AssetPoint} from '@/assets/fleet/assetPoints'
import {useLivePositions} from '@/assets/fleet/useLivePositions'
import type {useMap} from '@/assets/fleet/useMap'
import {useMapItems} from '@/assets/fleet/useMapItems'
import {useComponentSize} from '@/assets/useComponentSize'
import {useLocation} from '@/components/location/LocationContext'
import {MapSurface} from '@/platform/map'
import type {MapHandle} from '@/platform/map.types'
import {colors} from '@/ui-kit/colors'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

import {AssetMarkers} from './AssetMarkers'
import {GeofenceMarkers} from './GeofenceMarkers'

type Props = {
  mapRef: RefObject<MapHandle | null>
  map: ReturnType<typeof useMap>
  /** The assets of the last answer. */
  points: AssetPoint[]
  isLoading: boolean
  onTouchStart: () => void
  onPressMarker: (item: AssetPoint) => void
}

/** The assets that were found, each where it is by now. The map is there only while its screen is shown. */
export function FleetMap({mapRef, map, points, isLoading, onTouchStart, onPressMarker}: Props) {
  const {mapState, onAssetsMove, onPressCluster, onMapReady, onRegionChangeComplete} = map
  const isVisible = useIsScreenShown()
  const {size, onLayout} = useComponentSize()
  const livePoints = useLivePositions(points)
  const items = useMapItems(livePoints, mapState, size.width)
  const {coords} = useLocation().location ?? {}

  useEffect(() => {
    if (livePoints !== points) onAssetsMove(livePoints)
  }, [livePoints, points, onAssetsMove])

  return (
    <View style={styles.map} onLayout={onLayout}>
      {isVisible && (
        <>
          <MapSurface
            // A phone's map may go on showing areas that were taken away, so each switch opens it anew.
            key={mapState.isShowingGeofences ? 'geofences' : 'no-geofences'}
            ref={mapRef}
            style={styles.map}
            initialRegion={mapState.activeRegion}
            mapType={mapState.mapType}
            userLocation={coords}
            onMapReady={onMapReady}
            onTouchStart={onTouchStart}
            onRegionChangeComplete={onRegionChangeComplete}
          >
            <GeofenceMarkers isVisible={mapState.isShowingGeofences} />
            <AssetMarkers points={items} onPressCluster={onPressCluster} onPressMarker={onPressMarker} />
          </MapSurface>
          <LoadingIndicator
            isVisible={isLoading}
            spinnerColor={colors.black}
            style={points.length > 0 && styles.overAssets}
            testID="loading-overlay"
          />
        </>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  map: {flex: 1},
  // What we hold can be looked at and moved while more is coming.
  overAssets: {backgroundColor: 'transparent', pointerEvents: 'none'},
})
