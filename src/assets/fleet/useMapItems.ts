import {useMemo, useState} from 'react'

import type {AssetPoint} from './assetPoints'
import {createClusterer} from './clusters'
import type {MapState} from './mapState'

/** Returns what to draw of the found assets in the visible part of the map: single assets and clusters. */
export function useMapItems(
  points: AssetPoint[],
  {activeBounds, activeRegion, activeCamera}: MapState,
  mapWidth: number,
) {
  const [gather] = useState(createClusterer)
  return useMemo(
    () => gather(points, {activeBounds, activeRegion, activeCamera}, mapWidth),
    [gather, points, activeBounds, activeRegion, activeCamera, mapWidth],
  )
}
