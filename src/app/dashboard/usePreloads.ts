import {useEffect} from 'react'

import {useViewSettings} from '@/api/queries/user'
import {fetchMissingAssetStatuses} from '@/api/thunks/assets'
import {FEATURES} from '@/app/navigation/features'
import {logError} from '@/platform/logError'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

/** Loads what later screens rely on, while the user still looks at the dashboard. */
export function usePreloads() {
  useViewSettings()

  const dispatch = useAppDispatch()
  const userId = useAppSelector(state => state.auth.user.user_id)

  // Once for each time that the dashboard is shown: asking again after each failure would never end offline.
  useEffect(() => {
    if (!userId) return
    dispatch(fetchMissingAssetStatuses()).catch(error => logError('fetchMissingAssetStatuses', {error}))
  }, [dispatch, userId])

  // A cheap phone takes a while to read the code of a screen: one at a time, or a press would wait for all of them.
  useEffect(() => {
    const unread = [...FEATURES]
    const timer = setInterval(() => (unread.length > 0 ? unread.shift()!.load() : clearInterval(timer)), 300)
    return () => clearInterval(timer)
  }, [])
}
