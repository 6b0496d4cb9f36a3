import {useMemo, useState} from 'react'

import type {AssetPoint} from './assetPoints'
import {createClusterer} from './clusters'
import type {MapState} from './mapState'

/** What to draw of the assets that were found, where the map is now: single ones and clusters. */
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
