import type {ApolloClient, ObservableQuery} from '@apollo/client'
import {useApolloClient} from '@apollo/client/react'
import {useEffect, useRef, useState} from 'react'

import type {LatLng} from '@/platform/map.types'

import {type AssetPoint, moveAssetPoints} from './assetPoints'
import {FetchHoverCardAssetDocument} from './documents'
import {useAssetLocationUpdatesSubscription} from './operationHooks'
import {onFleetService} from './searches'
import {useIsInForeground} from './useIsInForeground'

/** Machines report one by one. The map moves them all together at this interval, or it would never come to rest. */
const MOVE_EVERY_MS = 3000

/** Loads these assets again if their rows or markers are mounted. Rows and markers then get them from the cache. */
export function refreshCards(
  client: ApolloClient,
  isMeant: (assetId: number, card: ObservableQuery) => boolean,
) {
  const cards = [...client.getObservableQueries()].filter(
    card => card.queryName === 'FetchHoverCardAsset' && isMeant(Number(card.variables.id), card),
  )
  for (const id of new Set(cards.map(({variables}) => variables.id as string))) {
    client
      .query({
        query: FetchHoverCardAssetDocument,
        variables: {id},
        fetchPolicy: 'network-only',
        context: onFleetService,
      })
      .catch(() => {}) // The client has logged it. The next report asks again.
  }
}

/** Repeats the fleet searches of all mounted screens, even if another screen covers them. */
export function refreshSearches(client: ApolloClient) {
  for (const search of client.getObservableQueries())
    if (/^FetchMapAssets/.test(search.queryName ?? '')) search.refetch().catch(() => {})
}

/**
 * Returns the assets of the last answer, at their latest places. If an asset has moved and its row or marker is
 * mounted, its status is loaded again, too. Rows and markers read it from the cache.
 */
export function useLivePositions(points: AssetPoint[]) {
  const client = useApolloClient()
  const isInForeground = useIsInForeground()
  const [live, setLive] = useState({answer: points, points})
  if (live.answer !== points) setLive({answer: points, points})

  const reports = useRef(new Map<number, LatLng>())
  useAssetLocationUpdatesSubscription({
    skip: !isInForeground,
    ignoreResults: true,
    // Not cached: dozens of messages arrive each second, and each would leave something in the cache.
    fetchPolicy: 'no-cache',
    onData({data}) {
      const {assetId, lat, lng} = data.data?.assetLocation ?? {}
      if (assetId && lat && lng) reports.current.set(Number(assetId), {latitude: lat, longitude: lng})
    },
  })

  useEffect(() => {
    if (!isInForeground) return
    const timer = setInterval(() => {
      const places = reports.current
      if (places.size === 0) return
      reports.current = new Map()
      setLive(({answer, points: current}) => ({answer, points: moveAssetPoints(current, places)}))

      refreshCards(client, id => places.has(id))
    }, MOVE_EVERY_MS)
    return () => clearInterval(timer)
  }, [client, isInForeground])

  return live.points
}
