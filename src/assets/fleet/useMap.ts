import {useEffect, useMemo, useReducer, useRef, type RefObject} from 'react'

import type {LatLng, MapHandle, Region} from '@/platform/map.types'

import {type AssetPoint, findCenterOfVisibleAssets} from './assetPoints'
import {initialMapState, mapReducer, type MapType} from './mapState'
import {CLOSE_UP, isWithin, MURRICA, withRoomAround} from './regions'

/** Around the user, in degrees. */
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
 * The state of the asset map, and what moves its camera. The operations stay the same, so markers may hold them.
 * `frame` tells which region to ask for, so that the assets are seen beside whatever lies on the map.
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

  /** What was last asked of the map to show all assets. */
  const assetsView = useRef<Region>(undefined)
  /** Where all assets are, if they have moved since they were found. */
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
        // With a keyboard or a screen reader, nothing has touched the map before.
        dispatch({type: 'onTouchMap'})
        goToRegion(latest.current.frame(region, false))
      },
      /** The assets may have been faster than the map. */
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
          // The map may have moved on meanwhile, and told so first.
          if (move === lastMove) dispatch({type: 'setRegion', region, camera, bounds})
        } catch {
          // The map has gone while it was asked. It opens again where it was last.
        }
      },
      onAssetMarkerPress(feature?: AssetPoint) {
        if (!feature) {
          const {nextRegion, assetsCenter} = latest.current
          dispatch({type: 'setActiveAssetId', assetId: null})
          // Who has machines on other continents would look for them in vain.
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
        // The first ones are shown without a flight: nothing has been looked at yet.
        goToAssets(center, assetsCenter === MURRICA ? 0 : undefined)
      },
      /** The camera stays: it goes there when it is asked for all assets. */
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
