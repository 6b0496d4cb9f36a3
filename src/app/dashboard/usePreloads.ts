import {useEffect} from 'react'

import {fetchBatchedAssetStatuses} from '@/api/thunks/assets'
import {logError} from '@/app/config/logError'
import {useViewSettings} from '@/assets/queries/user'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** Loads what later screens rely on, while the user still looks at the dashboard. */
export function usePreloads() {
  useViewSettings()

  const dispatch = useAppDispatch()
  const userId = useAppSelector(state => state.auth.user.user_id)
  const areStatusesFetched = useAppSelector(
    ({assetStatuses}) => assetStatuses.lastFetched > 0 || assetStatuses.isFetching,
  )

  useEffect(() => {
    if (!userId || areStatusesFetched) return
    dispatch(fetchBatchedAssetStatuses()).catch(error => logError('fetchBatchedAssetStatuses', {error}))
  }, [dispatch, userId, areStatusesFetched])
}
