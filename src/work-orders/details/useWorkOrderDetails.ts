import {useIsFocused} from '@react-navigation/native'
import {useQuery, useQueryClient} from '@tanstack/react-query'
import {useEffect, useEffectEvent} from 'react'
import {Keyboard} from 'react-native'

import {useWorkOrderActivityFeed} from '@/activity-feed/useWorkOrderActivityFeed'
import {ignoreFailure} from '@/api/thunks/runRequest'
import {loadUnlessFresh, loadWorkOrder} from '@/api/thunks/workOrders'
import type {ActivityFeedMessage} from '@/api-types/activityFeed'
import {showInLists} from '@/components/work-order-list/useWorkOrderRows'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {updateWorkOrdersFromFeedEvents} from '@/store/workOrders'

/**
 * Returns a work order from the store, and keeps it up to date. It is loaded again when its screen comes into view,
 * when the app comes to the front, when the connection is back, and when other users change it.
 */
export function useWorkOrderDetails(id: number) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const workOrder = useAppSelector(({workOrders}) => workOrders.byId[id])
  const userId = useAppSelector(({auth}) => auth.user.user_id)

  const isFocused = useIsFocused()
  const {error, dataUpdatedAt, refetch} = useQuery({
    queryKey: ['work-order-details', id],
    queryFn: () => dispatch(loadWorkOrder(id)),
    enabled: isFocused,
    refetchOnReconnect: 'always', // the server doesn't repeat what it has announced meanwhile
    gcTime: 0,
  })
  const updateLists = useEffectEvent(() => {
    // Before the first load, the store may hold an older state than the lists.
    if (workOrder && dataUpdatedAt) showInLists(cache, workOrder)
  })
  useEffect(() => {
    if (!isFocused) return
    Keyboard.dismiss()
    return () => updateLists()
  }, [isFocused])

  const {feedEvents} = useWorkOrderActivityFeed({
    workOrderIds: [id],
    includeHistory: 'true',
    updateWorkOrderFromEvents(events: ActivityFeedMessage[]) {
      dispatch(updateWorkOrdersFromFeedEvents(events))
      // A message contains only a part of the change. If this user has made the change here, the
      // rest has just been loaded.
      const isByOthers = events.some(({subject_id}) => subject_id !== String(userId))
      if (isByOthers) void refetch()
      else dispatch(loadUnlessFresh(id, 5000)).catch(ignoreFailure)
    },
  })

  return {workOrder, feedEvents, failure: error, reload: refetch}
}
