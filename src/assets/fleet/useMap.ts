import {useEffect, useMemo, useReducer, useRef, type RefObject} from 'react'

import type {LatLng, MapHandle, Region} from '@/platform/map.types'

import {type AssetPoint, findCenterOfVisibleAssets} from './assetPoints'
import {initialMapState, mapReducer, type MapType} from './mapState'
import {CLOSE_UP, isWithin, MURRICA, withRoomAround} from './regions'

/** The size of the region that is shown around the user, in degrees. */
const NEAR_USER = 0.01

const around = ({latitude, longitude}: LatLng, delta: number): Region => ({
  latitude,
  longitude,
  latitudeDelta: delta,
  longitudeDelta: delta,
})

function centerOf(assets: AssetPoint[]) {
  const center = findCenterOfVisibleAssets(assets)
  return center && withRoomAround(center)
}

/**
 * Returns the state of the asset map, and the functions that move its camera. These functions never change, so that
 * markers don't render again. `frame` returns the region that the map must show so that nothing covers the given
 * region.
 */
export function useMap(
  mapRef: RefObject<MapHandle | null>,
  frame: (region: Region, isOneAsset: boolean) => Region = region => region,
) {
  const [mapState, dispatch] = useReducer(mapReducer, initialMapState)
  const latest = useRef({...mapState, frame})
  useEffect(() => {
    latest.current = {...mapState, frame}
  })

  /** The region that the map was last told to show, so that all assets are visible. */
  const assetsView = useRef<Region>(undefined)
  /** The latest places of all assets, if some have moved since they were found. */
  const movedAssets = useRef<AssetPoint[]>([])

  const operations = useMemo(() => {
    let lastMove = 0
    const goToRegion = (region: Region, durationMs?: number) =>
      mapRef.current?.animateToRegion(region, durationMs)
    const goToAssets = (center: Region, durationMs?: number) => {
      const view = latest.current.frame(center, false)
      assetsView.current = view
      goToRegion(view, durationMs)
    }

    return {
      goToRegion,
      onPressCluster(region: Region) {
        // With a keyboard or a screen reader, a press on a cluster is no touch on the map. So the touch is added here.
        dispatch({type: 'onTouchMap'})
        goToRegion(latest.current.frame(region, false))
      },
      /** Moves the map to the assets, if they had loaded before the map was ready. */
      onMapReady() {
        const view = assetsView.current
        if (view && latest.current.activeCameraType === 'ASSET_CENTER') goToRegion(view, 0)
      },
      async onRegionChangeComplete(region: Region) {
        const map = mapRef.current
        if (!map) return
        const move = ++lastMove
        try {
          const bounds = await map.getMapBoundaries()
          const camera = await map.getCamera()
          // The map may have moved again while it answered. Only the last move counts.
          if (move === lastMove) dispatch({type: 'setRegion', region, camera, bounds})
        } catch {
          // The map was closed before it could answer. It will open again with the last known region.
        }
      },
      onAssetMarkerPress(feature?: AssetPoint) {
        if (!feature) {
          const {nextRegion, assetsCenter} = latest.current
          dispatch({type: 'setActiveAssetId', assetId: null})
          // The map would return to North America. Users with machines on other continents would not see them there.
          const isElsewhere = nextRegion === MURRICA && !isWithin(assetsCenter, MURRICA)
          return isElsewhere ? goToAssets(assetsCenter) : goToRegion(nextRegion)
        }
        const {assetId} = feature.properties
        const [longitude, latitude] = feature.geometry.coordinates
        if (!assetId) return
        dispatch({type: 'setActiveAssetId', assetId})
        goToRegion(latest.current.frame(around({latitude, longitude}, CLOSE_UP), true))
      },
      setAssetsCenter(features: AssetPoint[]) {
        const center = centerOf(features)
        const {activeCameraType, assetsCenter} = latest.current
        movedAssets.current = []
        dispatch({type: 'setAssetsCenter', center})
        if (!center || activeCameraType !== 'ASSET_CENTER') return
        // The map jumps to the first assets without an animation, because the user hasn't looked at anything yet.
        goToAssets(center, assetsCenter === MURRICA ? 0 : undefined)
      },
      /** Remembers the new places. The camera stays where it is until the user asks for all assets. */
      onAssetsMove(features: AssetPoint[]) {
        movedAssets.current = features
      },
      handleSearchChange: () => dispatch({type: 'onChangeSearch'}),
      onTouchMap: () => dispatch({type: 'onTouchMap'}),
      onCenterUserLocation(location?: {coords: LatLng} | null) {
        if (!location) return
        dispatch({type: 'setActiveCamera', camera: 'USER_CONTROL'})
        goToRegion(latest.current.frame(around(location.coords, NEAR_USER), false))
      },
      onFollowAssetsCenter() {
        const {activeCameraType, assetsCenter} = latest.current
        const center = centerOf(movedAssets.current)
        if (activeCameraType === 'ASSET_CENTER' && !center) return
        movedAssets.current = []
        dispatch({type: 'setAssetsCenter', center})
        dispatch({type: 'setActiveCamera', camera: 'ASSET_CENTER'})
        goToAssets(center ?? assetsCenter)
      },
      onChangeMapType: (mapType: MapType) => dispatch({type: 'setMapType', mapType}),
      onToggleGeofences: () => dispatch({type: 'onToggleGeofences'}),
    }
  }, [mapRef])

  return {mapState, ...operations}
}
