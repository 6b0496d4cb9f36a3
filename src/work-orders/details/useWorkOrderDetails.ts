import {useFocusEffect, useNavigation} from '@react-navigation/native'
import {useCallback, useState} from 'react'
import {Keyboard} from 'react-native'

import {useWorkOrderActivityFeed} from '@/activity-feed/useWorkOrderActivityFeed'
import {isReported} from '@/api/thunks/follow'
import {fetchWorkOrder, loadUnlessFresh} from '@/api/thunks/workOrders'
import {useBackInReach} from '@/identity/useBackInReach'
import type {ActivityFeedMessage} from '@/api-types/activityFeed'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {updateWorkOrdersFromFeedEvents} from '@/store/workOrders'

/**
 * The stored work order, loaded anew whenever its screen comes into view, or the app to the front, and kept up to date
 * by what others do to it meanwhile.
 */
export function useWorkOrderDetails(id: number) {
  const dispatch = useAppDispatch()
  const workOrder = useAppSelector(({workOrders}) => workOrders.byId[id])
  const userId = useAppSelector(({auth}) => auth.user.user_id)
  const [hasFailed, setHasFailed] = useState(false)

  const reload = useCallback(async () => {
    setHasFailed(false)
    try {
      await dispatch(fetchWorkOrder(id, true))
    } catch {
      setHasFailed(true)
    }
  }, [dispatch, id])

  useFocusEffect(
    useCallback(() => {
      Keyboard.dismiss()
      void reload()
    }, [reload]),
  )
  // A phone sleeps for hours with a work order on its screen, and few changes are announced.
  const navigation = useNavigation()
  useBackInReach(() => {
    if (navigation.isFocused()) void reload()
  })

  const {feedEvents} = useWorkOrderActivityFeed({
    workOrderIds: [id],
    includeHistory: 'true',
    updateWorkOrderFromEvents(events: ActivityFeedMessage[]) {
      dispatch(updateWorkOrdersFromFeedEvents(events))
      // The messages carry a part of what changed. After a change made here the rest has just been loaded.
      const isByOthers = events.some(({subject_id}) => subject_id !== String(userId))
      dispatch(isByOthers ? fetchWorkOrder(id, true) : loadUnlessFresh(id, 5000)).catch(isReported)
    },
  })

  return {workOrder, feedEvents, hasFailed: hasFailed && !workOrder, reload}
}
