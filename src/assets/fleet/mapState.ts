import type {Region} from '@/platform/map.types'

import {type Bounds, type Camera, MURRICA} from './regions'

/** What the camera follows: all found assets, the pressed asset, or only the user's own moves. */
export type CameraType = 'ASSET_CENTER' | 'ASSET_FOCUS' | 'USER_CONTROL'
export type MapType = 'standard' | 'satellite'

export type MapState = {
  /** The bounds that the map showed after its last move. */
  activeBounds?: Bounds
  activeRegion: Region
  activeCamera?: Camera
  activeCameraType: CameraType
  /** The region around all assets that the last search has found. */
  assetsCenter: Region
  activeAssetId: number | null
  /** The region to which the camera returns when the active asset is closed. */
  nextRegion: Region
  mapType: MapType
  isShowingGeofences: boolean
}

export const initialMapState: MapState = {
  activeRegion: MURRICA,
  activeCameraType: 'ASSET_CENTER',
  assetsCenter: MURRICA,
  activeAssetId: null,
  nextRegion: MURRICA,
  mapType: 'standard',
  isShowingGeofences: false,
}

export type MapAction =
  | {type: 'setRegion'; region: Region; camera: Camera; bounds: Bounds}
  | {type: 'setActiveCamera'; camera: CameraType}
  | {type: 'setActiveAssetId'; assetId: number | null}
  | {type: 'setAssetsCenter'; center?: Region}
  | {type: 'onChangeSearch'}
  | {type: 'onTouchMap'}
  | {type: 'setMapType'; mapType: MapType}
  | {type: 'onToggleGeofences'}

/** Closes the active asset and sets what the camera follows. A mouse wheel calls this many times a second. */
const giveCameraTo = (state: MapState, activeCameraType: CameraType): MapState =>
  state.activeCameraType === activeCameraType && !state.activeAssetId
    ? state
    : {...state, activeCameraType, activeAssetId: null}

export function mapReducer(state: MapState, action: MapAction): MapState {
  switch (action.type) {
    case 'setRegion': {
      const {region, camera, bounds} = action
      return {...state, activeRegion: region, activeCamera: camera, activeBounds: bounds}
    }
    case 'setActiveCamera':
      return giveCameraTo(state, action.camera)
    case 'setActiveAssetId': {
      const {assetId} = action
      return {
        ...state,
        activeAssetId: assetId,
        activeCameraType: assetId ? 'ASSET_FOCUS' : 'USER_CONTROL',
        nextRegion: assetId ? state.activeRegion : MURRICA,
      }
    }
    case 'setAssetsCenter':
      return {...state, assetsCenter: action.center ?? state.assetsCenter}
    case 'onChangeSearch':
      return giveCameraTo(state, 'ASSET_CENTER')
    case 'onTouchMap':
      return giveCameraTo(state, 'USER_CONTROL')
    case 'setMapType':
      return {...state, mapType: action.mapType}
    case 'onToggleGeofences':
      return {...state, isShowingGeofences: !state.isShowingGeofences}
    default:
      return state
  }
}
