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
  /** The assets of the last search, at the places where they were then. */
  points: AssetPoint[]
  isLoading: boolean
  onTouchStart: () => void
  onPressMarker: (item: AssetPoint) => void
}

/** Shows the found assets on a map, at their latest places. The map is mounted only while its screen is visible. */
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
    <View style={styles.place} onLayout={onLayout}>
      {isVisible && (
        <>
          <MapSurface
            // A phone's map may still show geofences that were removed, so each switch mounts a new map.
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
  // On phones, a z-index counts beyond its parent if the parent has none. The loading layer would cover the list, too.
  place: {flex: 1, zIndex: 0},
  map: {flex: 1},
  // While more assets load, the user can look at the old ones and move the map.
  overAssets: {backgroundColor: 'transparent', pointerEvents: 'none'},
})
