import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import {FRESH_FOR_MS} from '@/api/cache/isStale'
import {useAsset} from '@/api/queries/assets'
import {useUpcomingServices} from '@/api/queries/services'
import {useQueryFor} from '@/api/queries/useQueryFor'
import {isRefusal} from '@/api/request/ApiError'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import {useAppDispatch} from '@/store/hooks'

/** Whether the user has no right to see the asset. Other failures say nothing about the user's rights. */
const isRefused = (error: unknown) => [401, 403].includes((error as {status?: number} | null)?.status ?? 0)

/**
 * Checks whether the user may see the asset of a work order. If so, it loads the asset, its status and its
 * services. It does this each time the screen comes into view. Only the card shows failures, because the user has
 * not asked for these requests.
 */
export function useWorkOrderAsset(assetId?: number | null) {
  const dispatch = useAppDispatch()
  const access = useAsset({assetId, requestType: 'id_only'}, {retry: false})
  const {refetch: checkAccess} = access
  const [isLoading, setIsLoading] = useState(true)
  const [failure, setFailure] = useState<unknown>()
  // If the check got no answer, the server may still refuse the asset itself.
  const isBarred = isRefused(access.error) || isRefused(failure)
  const options = {
    enabled: access.isFetched && !isBarred,
    staleTime: FRESH_FOR_MS, // `load` has just loaded them when they become enabled.
  }
  const services = useUpcomingServices(assetId, options)
  const {refetch: loadServices} = services
  const status = useQueryFor(
    assetId,
    ['work-order-asset-status', assetId], // not the key of the asset's own screen, which shows a failure at once
    id => dispatch(fetchAssetStatusByAssetId(id)),
    options,
  )
  const {refetch: loadStatus} = status

  const load = useCallback(async () => {
    if (!assetId) return
    setIsLoading(true)
    setFailure(undefined)
    const {error} = await checkAccess({cancelRefetch: false})
    if (!isRefused(error)) {
      void loadServices({cancelRefetch: false})
      // If there is no answer, the last known status stays on the screen.
      void loadStatus({cancelRefetch: false})
      await dispatch(loadAsset(assetId)).catch(setFailure)
    }
    setIsLoading(false)
  }, [assetId, checkAccess, loadServices, loadStatus, dispatch])

  useFocusEffect(useCallback(() => void load(), [load]))

  // An asset without a tracker has no status, so a refusal is no failure.
  const hasStatusFailed = status.isError && !isRefusal(status.error)
  return {
    allowNavigationToAsset: access.isFetched && !isBarred,
    isBarred,
    hasFailed: (Boolean(failure) || hasStatusFailed) && !isBarred,
    isStatusAwaited: status.isPending && !isBarred,
    /** Whether the asset itself is being loaded. */
    isLoading,
    reload: load,
    services,
  }
}
