import {useApolloClient} from '@apollo/client/react'
import {useEffect, useEffectEvent, useRef} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {isOld} from '@/api/cache/isOld'
import {type AssetPoint, readAssetPoints} from '@/assets/fleet/assetPoints'
import {mapAssetResponse} from '@/assets/fleet/mapAsset'
import type {FacetAnswer} from '@/assets/fleet/records'
import {useMapData, useMapFacetData} from '@/assets/fleet/searches'
import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {useIsWatched} from '@/assets/fleet/useIsWatched'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {networkState} from '@/platform/networkState'

/** Of each answer, so that it is read only once, and yields the same list as long as it lasts. */
const pointsIn = new WeakMap<FacetAnswer, AssetPoint[]>()
const NO_POINTS: AssetPoint[] = []

function readOnce(answer?: FacetAnswer) {
  if (!answer) return NO_POINTS
  const points = pointsIn.get(answer) ?? readAssetPoints(answer)
  pointsIn.set(answer, points)
  return points
}

type Options = {
  /** The places of all assets have come. */
  onPlaces: (points: AssetPoint[]) => void
  onPlacesFailed: () => void
}

/** What the screen's search finds: the first assets for the list, and the places of all of them for the map. */
export function useFoundAssets({onPlaces, onPlacesFailed}: Options) {
  const client = useApolloClient()
  const isOnline = networkState.useNetworkState().type !== 'none'
  const isLive = useIsWatched() && isOnline
  /** From when on the map may lack what machines have told. */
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
  // The last ones stay until others have come; those of another search, only until it is known that none will.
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
    // Machines that have moved while nobody listened don't tell it again.
    if (!isOld(completeUntil.current) && !hasListFailed && !hasMapFailed) return
    // The rows of the list come with its pages.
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
    /** Yields whether the list has come; a map that fails says so in its own place. */
    reload,
  }
}
