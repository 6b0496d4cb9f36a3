import {useApolloClient} from '@apollo/client/react'
import {useFocusEffect} from '@react-navigation/native'
import {useQuery, useQueryClient} from '@tanstack/react-query'
import {useCallback, useEffect, useMemo, useState} from 'react'

import {ASSET_QUERY_KEY} from '@/api/queries/assets'
import {isRefusal} from '@/api/request/ApiError'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getAssetName} from '@/assets/assetHelpers'
import {refreshCards} from '@/assets/fleet/useLivePositions'
import {useOneAtATime} from '@/components/useOneAtATime'
import {updateAssetStatuses} from '@/store/assetStatuses'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {useAssetStatusSubscription} from './useAssetStatusSubscription'

const WAITS_FOR_STATUS_MS = 2000

/**
 * Returns the stored asset with its live status. Loads both again whenever the screen comes into view, and follows the
 * live status while the screen is open.
 */
export function useAssetDetails(assetId: number) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const fleet = useApolloClient()
  const stored = useAppSelector(({assets}) => assets.assets[assetId])
  const assetStatus = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[assetId])
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})

  useAssetStatusSubscription({
    streamId: 'asset-details',
    assetId,
    callback: message => dispatch(updateAssetStatuses([message as AssetStatusRecord])),
  })

  const record = useQuery({
    queryKey: ASSET_QUERY_KEY(assetId),
    queryFn: () => dispatch(loadAsset(assetId)),
    retry: false, // the screen says that it failed, and the user may try again
  })
  const status = useQuery({
    queryKey: ['live-asset-status', assetId],
    queryFn: () => dispatch(fetchAssetStatusByAssetId(assetId)),
    retry: false,
  })

  // Reloads the queries of all sections. The second part of their keys is the asset's id.
  const reload = useCallback(
    () =>
      cache.invalidateQueries({predicate: ({queryKey}) => queryKey[1] === assetId}, {cancelRefetch: false}),
    [cache, assetId],
  )
  useFocusEffect(
    useCallback(() => {
      void reload()
      // The fleet's list and map get no reports while this screen covers them.
      return () => refreshCards(fleet, id => id === assetId)
    }, [reload, fleet, assetId]),
  )

  const asset = useMemo<AssetRecord | undefined>(
    () => stored && {...stored, asset_status: assetStatus},
    [stored, assetStatus],
  )
  const isStored = Boolean(stored)
  const [hasWaited, setHasWaited] = useState(false)
  useEffect(() => {
    if (!isStored) return
    const timer = setTimeout(setHasWaited, WAITS_FOR_STATUS_MS, true)
    return () => clearTimeout(timer)
  }, [isStored])
  const isStatusMissing = !assetStatus && status.isError
  return {
    name: stored ? getAssetName(stored) : '',
    /** Undefined until the live status has loaded or failed. If that takes too long, the asset comes without it. */
    asset: assetStatus || !status.isPending || hasWaited ? asset : undefined,
    assetStatus,
    /** Why the asset could not be loaded or refreshed. */
    failure: record.error,
    /** Whether loading the live status failed. A machine without a tracker has no status: that is no failure. */
    hasStatusFailed: isStatusMissing && !isRefusal(status.error),
    isRefreshing,
    refresh: () => run(reload),
  }
}
