import {useIsFocused} from '@react-navigation/native'
import {useEffect, useEffectEvent} from 'react'

import {fetchBranches} from '@/api/thunks/branches'
import {setLoadingByKey} from '@/api/thunks/runRequest'
import {WORK_ORDER_STATUS_ID, type WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {fetchAllWorkOrdersByBranch, fetchUserAssignments} from './listRequests'
import {LIST, useWorkOrderRows} from './useWorkOrderRows'

export type ListName = 'open' | 'closed' | 'all'

type Options = {
  shown: ListName
  /** The branches of the list "all". */
  branchIds: number[]
  /** Without a type, work orders and inspections are listed together. */
  workOrderTypeId?: WORK_ORDER_TYPE_ID
}

const {open: OPEN, closed: CLOSED} = WORK_ORDER_STATUS_ID

/** Loads one of three lists: the user's open work orders, their closed ones, or all open ones of some branches. */
export function useWorkOrderLists({shown, branchIds, workOrderTypeId}: Options) {
  const dispatch = useAppDispatch()
  const userId = useAppSelector(({auth}) => auth.userId)

  const open = useWorkOrderRows(
    [LIST.assigned, userId, workOrderTypeId, OPEN],
    isRefreshing => dispatch(fetchUserAssignments(OPEN, workOrderTypeId, isRefreshing)),
    shown === 'open',
  )
  const closed = useWorkOrderRows(
    [LIST.assigned, userId, workOrderTypeId, CLOSED],
    isRefreshing => dispatch(fetchUserAssignments(CLOSED, workOrderTypeId, isRefreshing)),
    shown === 'closed',
  )
  const all = useWorkOrderRows(
    [LIST.ofBranches, userId, workOrderTypeId, branchIds],
    isRefreshing => dispatch(fetchAllWorkOrdersByBranch(branchIds, workOrderTypeId, isRefreshing)),
    shown === 'all' && branchIds.length > 0,
  )

  const reloadAssigned = () => Promise.all([open.reload(), shown === 'closed' && closed.reload()])

  const isFocused = useIsFocused()
  const handleScreenFocus = useEffectEvent(() => {
    void reloadAssigned()
    void dispatch(fetchBranches(false)) // no list waits for them
  })
  useEffect(() => {
    if (isFocused) handleScreenFocus()
  }, [isFocused])

  // After the user has left the list, the busy overlay must not wait for its requests any more.
  useEffect(
    () => () => {
      dispatch(setLoadingByKey('fetchUserAssignments')(false))
      dispatch(setLoadingByKey('fetchAllWorkOrdersByBranch')(false))
    },
    [dispatch],
  )

  return {...{open, closed, all}[shown], getWorkOrders: shown === 'all' ? all.reload : reloadAssigned}
}
