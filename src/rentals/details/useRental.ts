import {useIsFocused} from '@react-navigation/native'
import {useQuery} from '@tanstack/react-query'
import {useMemo} from 'react'

import {useQueryFor} from '@/api/queries/useQueryFor'
import {rebuild, rentalSchema} from '@/api/resources/schemas'
import {fetchAssetStatusByAssetId} from '@/api/thunks/assets'
import {fetchRental} from '@/api/thunks/rentals'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/**
 * Returns the stored rental with its machine and its order. Loads it again each time its screen comes into view: a
 * colleague may have changed it.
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
  const enabled = useIsFocused()

  const {error, refetch} = useQuery({
    queryKey: ['rental-details', rentalId],
    queryFn: () => dispatch(fetchRental(rentalId)),
    enabled,
  })
  // An inspection stores the current values of the machine's meters.
  const assetId = rental?.equipment?.asset_id
  const status = useAppSelector(({assetStatuses}) => assetStatuses.byAssetId[assetId ?? ''])
  const {refetch: refetchStatus} = useQueryFor(
    assetId,
    ['live-asset-status', assetId],
    id => dispatch(fetchAssetStatusByAssetId(id)),
    {enabled},
  )

  const reload = async () => {
    if (assetId) void refetchStatus()
    await refetch()
  }
  return {rental, status, failure: error, isRefreshing, refresh: () => run(reload)}
}
