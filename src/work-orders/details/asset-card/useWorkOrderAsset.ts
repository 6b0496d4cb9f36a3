import {useFocusEffect} from '@react-navigation/native'
import {useCallback, useState} from 'react'

import {fetchAsset, fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {useAsset} from '@/api/queries/assets'
import {useUpcomingServices} from '@/api/queries/services'
import {useAppDispatch} from '@/store/hooks'

/** Any other failure says nothing of the user's rights. */
const isRefused = (error: unknown) => [401, 403].includes((error as {status?: number} | null)?.status ?? 0)

/**
 * Whether the user may see the asset of a work order. If so, the asset, its status and its services are loaded. All of
 * it is asked for anew whenever the screen comes into view.
 */
export function useWorkOrderAsset(assetId?: number | null) {
  const dispatch = useAppDispatch()
  const {error, isFetched, refetch: checkAccess} = useAsset({assetId, requestType: 'id_only'}, {retry: false})
  const isBarred = isRefused(error)
  const services = useUpcomingServices(assetId, {enabled: isFetched && !isBarred})
  const {refetch: loadServices} = services
  const [isLoading, setIsLoading] = useState(true)

  const load = useCallback(async () => {
    if (!assetId) return
    setIsLoading(true)
    const access = await checkAccess({cancelRefetch: false})
    if (!isRefused(access.error)) {
      void loadServices({cancelRefetch: false})
      // Without an answer, what is known of the asset stays on screen.
      void dispatch(fetchAssetStatusByAssetId(assetId)).catch(() => {})
      await dispatch(fetchAsset(assetId))
    }
    setIsLoading(false)
  }, [assetId, checkAccess, loadServices, dispatch])

  useFocusEffect(useCallback(() => void load(), [load]))

  return {
    allowNavigationToAsset: isFetched && !isBarred,
    isBarred,
    /** The asset itself. */
    isLoading,
    reload: load,
    services,
  }
}
