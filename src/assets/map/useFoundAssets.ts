import {useApolloClient} from '@apollo/client/react'
import {useEffect, useEffectEvent, useRef} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {type AssetPoint, readAssetPoints} from '@/assets/fleet/assetPoints'
import {mapAssetResponse} from '@/assets/fleet/mapAsset'
import type {FacetAnswer} from '@/assets/fleet/records'
import {useMapData, useMapFacetData} from '@/assets/fleet/searches'
import {useAssetFilters} from '@/assets/fleet/useAssetFilters'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {useAppStateChange} from '@/components/location/useAppStateChange'
import {useBackInReach} from '@/identity/useBackInReach'
import {useIsScreenShown} from '@/ui-kit/modals/useIsScreenShown'

/** Machines that have moved while nobody listened don't tell it again. */
const STALE_AFTER_MS = 60_000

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
  /** When the map last told where everything is. */
  const knownAt = useRef(Infinity)
  const {query, selectedFilterCount} = useAssetFilters()
  const list = useMapData({fetchPolicy: 'network-only'})
  const map = useMapFacetData({
    facet: 'MAP_DATA',
    fetchPolicy: 'no-cache',
    onCompleted(answer) {
      const points = readOnce(answer)
      knownAt.current = Date.now()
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

  const isOnTop = useIsScreenShown()
  const isInFront = useAppStateChange() !== 'background'
  const isShown = isOnTop && isInFront
  const catchUp = () => {
    const isStale = Date.now() - knownAt.current > STALE_AFTER_MS
    if (isStale || hasListFailed || hasMapFailed) {
      void reload().then(() => refreshCards(client, () => true))
    }
  }
  const comeAndGo = useEffectEvent(() => {
    if (isShown) catchUp()
    else knownAt.current = Date.now()
  })
  useEffect(() => comeAndGo(), [isShown])
  // After hours in a pocket, or without a signal.
  useBackInReach(() => {
    if (isShown) catchUp()
  })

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
