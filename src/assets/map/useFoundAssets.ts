import {useApolloClient} from '@apollo/client/react'
import {useEffect, useEffectEvent, useRef} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {isStale} from '@/api/cache/isStale'
import {type AssetPoint, readAssetPoints} from '@/assets/fleet/assetPoints'
import {mapAssetResponse} from '@/assets/fleet/mapAsset'
import type {FacetAnswer} from '@/assets/fleet/records'
import {useMapData, useMapFacetData} from '@/assets/fleet/searches'
import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {useIsInForeground} from '@/assets/fleet/useIsInForeground'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {networkState} from '@/platform/networkState'

/** The assets of each answer. So each answer is read only once, and its list stays the same object. */
const pointsIn = new WeakMap<FacetAnswer, AssetPoint[]>()
const NO_POINTS: AssetPoint[] = []

function readOnce(answer?: FacetAnswer) {
  if (!answer) return NO_POINTS
  const points = pointsIn.get(answer) ?? readAssetPoints(answer)
  pointsIn.set(answer, points)
  return points
}

type Options = {
  /** Called with the places of all assets when they have loaded. */
  onPlaces: (points: AssetPoint[]) => void
  onPlacesFailed: () => void
}

/** Runs the screen's search. The list gets the first page of assets, and the map gets the places of all assets. */
export function useFoundAssets({onPlaces, onPlacesFailed}: Options) {
  const client = useApolloClient()
  const isOnline = networkState.useNetworkState().type !== 'none'
  const isLive = useIsInForeground() && isOnline
  /** Until when the map has received all reports of the machines. Infinity while it still receives them. */
  const completeUntil = useRef(Infinity)
  const {query, selectedFilterCount} = useAssetFilters()
  const list = useMapData({fetchPolicy: 'network-only'})
  const map = useMapFacetData({
    facet: 'MAP_DATA',
    fetchPolicy: 'no-cache',
    onCompleted(answer) {
      const points = readOnce(answer)
      completeUntil.current = isLive ? Infinity : Date.now()
      onPlaces(points)
      AnalyticsEventCatalog.events.map.assetMapLoaded({
        number_of_assets_fetched: answer.assets?.summary?.total ?? 0,
        number_of_asset_markers: points.length,
        number_of_selected_filters: selectedFilterCount,
        search: query,
      })
    },
    onError: onPlacesFailed,
  })
  // While new places load, the old ones stay on the map. If a new search fails, the places of the old search disappear.
  const places = map.data ?? (map.loading ? map.previousData : undefined)

  const hits = list.data?.assets?.hits
  const hasListFailed = !list.loading && !hits
  const hasMapFailed = !map.loading && Boolean(map.error)

  const reload = async () => {
    const [outcome] = await Promise.allSettled([list.refetch(), map.refetch()])
    return outcome.status === 'fulfilled'
  }

  const comeAndGo = useEffectEvent(() => {
    if (!isLive) {
      completeUntil.current = Math.min(completeUntil.current, Date.now())
      return
    }
    // Machines don't repeat the reports that this device has missed, so the places must be loaded again.
    if (!isStale(completeUntil.current) && !hasListFailed && !hasMapFailed) return
    // Rows are left out, because the list loads them again with its pages.
    void reload().then(() => refreshCards(client, (_, {options}) => options.fetchPolicy !== 'cache-only'))
  })
  useEffect(() => comeAndGo(), [isLive])

  return {
    assets: hits && mapAssetResponse(list.data),
    totalAssetCount: hits?.page?.total ?? 0,
    fetchedCount: list.data?.assets?.summary?.total ?? 0,
    isListLoading: list.loading,
    hasListFailed,
    points: readOnce(places),
    isMapLoading: map.loading,
    hasMapFailed,
    /** Loads list and map again. Resolves to whether the list has loaded. If the map fails, the map itself shows it. */
    reload,
  }
}
