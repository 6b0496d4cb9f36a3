import {useEffect} from 'react'

import {useViewSettings} from '@/api/queries/user'
import {fetchMissingAssetStatuses} from '@/api/thunks/assets'
import {FEATURES} from '@/app/navigation/features'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** Loads data that later screens need, while the user looks at the dashboard. */
export function usePreloads() {
  useViewSettings()

  const dispatch = useAppDispatch()
  const userId = useAppSelector(state => state.auth.user.user_id)

  // Loads once each time the dashboard is shown. Loading again after each failure would never end offline.
  useEffect(() => {
    if (!userId) return
    dispatch(fetchMissingAssetStatuses()).catch(error => logError('fetchMissingAssetStatuses', {error}))
  }, [dispatch, userId])

  // Read the code of the features before it is needed. A cheap phone takes a while for each, so this goes one by one:
  // otherwise a press would have to wait for all of them.
  useEffect(() => {
    const unread = [...FEATURES]
    const timer = setInterval(() => (unread.length > 0 ? unread.shift()!.load() : clearInterval(timer)), 300)
    return () => clearInterval(timer)
  }, [])
}
