import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import {FRESH_FOR_MS} from '@/api/cache/isOld'
import {useAsset} from '@/api/queries/assets'
import {useUpcomingServices} from '@/api/queries/services'
import {useQueryFor} from '@/api/queries/useQueryFor'
import {isRefusal} from '@/api/request/isRefusal'
import {fetchAssetStatusByAssetId, loadAsset} from '@/api/thunks/assets'
import {useAppDispatch} from '@/store/hooks'

/** Any other failure says nothing of the user's rights. */
const isRefused = (error: unknown) => [401, 403].includes((error as {status?: number} | null)?.status ?? 0)

/**
 * Whether the user may see the asset of a work order. If so, the asset, its status and its services are loaded. All of
 * it is asked for anew whenever the screen comes into view. Its user has asked for none of it: only the card tells of a
 * failure.
 */
export function useWorkOrderAsset(assetId?: number | null) {
  const dispatch = useAppDispatch()
  const access = useAsset({assetId, requestType: 'id_only'}, {retry: false})
  const {refetch: checkAccess} = access
  const [isLoading, setIsLoading] = useState(true)
  const [failure, setFailure] = useState<unknown>()
  // The connection may break at the check, and be back for the asset, which is refused then.
  const isBarred = isRefused(access.error) || isRefused(failure)
  const options = {
    enabled: access.isFetched && !isBarred,
    staleTime: FRESH_FOR_MS, // `load` is faster than the drawing that enables it.
  }
  const services = useUpcomingServices(assetId, options)
  const {refetch: loadServices} = services
  const status = useQueryFor(
    assetId,
    ['work-order-asset-status', assetId], // not that of the machine's own screen, which tells of a failure at once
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
      // Without an answer, what is known of the asset stays on screen.
      void loadStatus({cancelRefetch: false})
      await dispatch(loadAsset(assetId)).catch(setFailure)
    }
    setIsLoading(false)
  }, [assetId, checkAccess, loadServices, loadStatus, dispatch])

  useFocusEffect(useCallback(() => void load(), [load]))

  // A machine without a tracker has no status.
  const hasStatusFailed = status.isError && !isRefusal(status.error)
  return {
    allowNavigationToAsset: access.isFetched && !isBarred,
    isBarred,
    hasFailed: (Boolean(failure) || hasStatusFailed) && !isBarred,
    isStatusAwaited: status.isPending && !isBarred,
    /** The asset itself. */
    isLoading,
    reload: load,
    services,
  }
}
