import {useQuery} from '@tanstack/react-query'
import {useMemo} from 'react'

import {isOld} from '@/api/cache/isOld'
import {useQueryFor} from '@/api/queries/useQueryFor'
import {rebuild, rentalSchema} from '@/api/resources/schemas'
import {fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {fetchRental} from '@/api/thunks/rentals'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useOnReturn} from '@/components/useOnReturn'
import {useBackInReach} from '@/identity/useBackInReach'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/**
 * Returns the stored rental with its machine and its order. Loads it again when the screen opens, because a
 * notification about a change may have led here. Also loads it again when the user returns from another screen, or to
 * the app after a while.
 */
export function useRental(rentalId: number) {
  const dispatch = useAppDispatch()
  const {rentals, orders} = useAppSelector(state => state.rentals)
  const assets = useAppSelector(state => state.assets.assets)
  const rental = useMemo(
    () => rebuild(rentalId, rentalSchema, {rentals, orders, assets}),
    [rentalId, rentals, orders, assets],
  )
  const {isRunning: isRefreshing, run} = useOneAtATime({savesNothing: true})

  const {error, dataUpdatedAt, refetch} = useQuery({
    queryKey: ['rental-details', rentalId],
    queryFn: () => dispatch(fetchRental(rentalId)),
    retry: false, // the screen says that it failed, and the user may try again
  })
  // An inspection stores the current values of the machine's meters.
  const assetId = rental?.equipment?.asset_id
  const status = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[assetId ?? ''])
  const {refetch: refetchStatus} = useQueryFor(assetId, ['live-asset-status', assetId], id =>
    dispatch(fetchAssetStatusByAssetId(id)),
  )

  const reload = async () => {
    if (assetId) void refetchStatus({cancelRefetch: false})
    await refetch({cancelRefetch: false})
  }
  useOnReturn(() => void reload())
  useBackInReach(() => {
    if (error || isOld(dataUpdatedAt)) void reload()
  })
  return {rental, status, failure: error, isRefreshing, refresh: () => run(reload)}
}
