import type {AssetPoint} from '@/assets/fleet/assetPoints'
import {isCluster, type MapItem} from '@/assets/fleet/clusters'
import type {Region} from '@/platform/map.types'

import {AssetMarker} from './AssetMarker'
import {MarkerCluster} from './MarkerCluster'

type Props = {
  points: MapItem[]
  onPressCluster: (region: Region) => void
  onPressMarker: (item: AssetPoint) => void
}

export const AssetMarkers = ({points, onPressCluster, onPressMarker}: Props) =>
  points.map(item =>
    isCluster(item) ? (
      <MarkerCluster key={item.id} cluster={item} onPress={onPressCluster} />
    ) : (
      <AssetMarker key={item.id} item={item} onPress={onPressMarker} />
    ),
  )
