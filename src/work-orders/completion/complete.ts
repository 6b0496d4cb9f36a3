import type {QueryClient} from '@tanstack/react-query'

import {updateWorkOrder} from '@/api/queries/workOrders'
import {explain, refuse} from '@/api/request/ApiError'
import {trackChange} from '@/api/request/pendingChanges'
import type {sendOnce} from '@/api/request/sendOnce'
import {isFinished} from '@/api/rules/workOrderRules'
import {setLoadingByKey} from '@/api/thunks/runRequest'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'
import {isSameTime} from '@/utils/isSameTime'

import {clockOutAfterCompletion} from './clockOutAfterCompletion'
import {type LoadedWorkOrder, loadForCompletion} from './loadForCompletion'
import {showClosed} from './showClosed'

/** The changes that close a record. Here are those fields that the record must hold afterwards. */
export type Closing = {
  date_completed?: string
  hours_at_service?: number | null
  mileage_at_service?: number | null
  closing_args?: {assign_to_work_order_id?: number; [other: string]: unknown}
}

/** How a work order or an inspection is closed. */
export type Completion = {
  id: number
  /** What the user calls the record, for example "INSP-84". */
  name: string
  changes: Closing
  /** Refuses if the record must not be closed like this. It gets the record as the server holds it now. */
  check: (loaded: LoadedWorkOrder, cache: QueryClient) => AppThunk<Promise<void>>
  successText?: string
  currentLocation: {latitude?: number; longitude?: number}
}

/** What the form keeps from one try to the next. */
type Form = {
  send: ReturnType<typeof sendOnce<Closing, WorkOrder>>
  cache: QueryClient
  /** The machine whose readings were entered. */
  assetId?: number | null
}

/**
 * Names a running completion. Each record has its own name, so that a completion that hangs doesn't block the others.
 */
export const completionKey = (id: number) => `complete ${id}`

/** Whether this request has closed the work order. If a colleague was faster, it holds other values. */
function isDoneBy(changes: Closing, workOrder: WorkOrder) {
  const isHeld = (sent: number | null | undefined, held: number | null) =>
    sent == null || Math.abs(sent - (held ?? Infinity)) < 1 // servers round
  const parentId = changes.closing_args?.assign_to_work_order_id
  return (
    isFinished(workOrder) &&
    (!changes.date_completed || isSameTime(changes.date_completed, workOrder.date_completed ?? '')) &&
    isHeld(changes.hours_at_service, workOrder.hours_at_service) &&
    isHeld(changes.mileage_at_service, workOrder.mileage_at_service) &&
    (!parentId || parentId === workOrder.parent_work_order_id)
  )
}

/**
 * Closes a work order or an inspection, but only once, however often the user presses: a second request would create the
 * work orders for an inspection's failed items twice. Resolves with true if the form can be closed. If not, the user has
 * been told why.
 */
export const complete =
  (
    {id, name, changes, check, successText, currentLocation}: Completion,
    {send, cache, assetId}: Form,
  ): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const showBusy = setLoadingByKey(completionKey(id))
    dispatch(dismissToast())
    dispatch(showBusy(true))
    try {
      const {result: closed, isOutdated = false} = await send(changes, {
        // A colleague may have changed the record since the form was opened.
        async check() {
          const loaded = await dispatch(loadForCompletion(id, cache))
          if (loaded.isFinished)
            refuse(`${name} has been completed in the meantime. What you entered here was not saved.`)
          if (loaded.workOrder.asset_id !== assetId)
            refuse(`${name} has been given another machine. Please close this form and complete it anew.`)
          await dispatch(check(loaded, cache))
        },
        async send() {
          const workOrder = await updateWorkOrder(id, changes)
          if (!isFinished(workOrder)) throw new Error('The server has left it open.')
          return workOrder
        },
        async find(sent) {
          const workOrder = await dispatch(loadWorkOrder(id))
          return isDoneBy(sent, workOrder) ? workOrder : undefined
        },
      })
      void dispatch(showClosed(closed, cache))
      if (isOutdated) {
        const text = `${name} was already completed on your last try, without your latest changes.`
        dispatch(displayToast(text, 'warning'))
      } else if (successText) dispatch(displayToast(successText, 'success'))
      void trackChange(dispatch(clockOutAfterCompletion(id, name, currentLocation)))
      return !isOutdated
    } catch (error) {
      logError('complete', {error, context: {workOrderId: id}})
      dispatch(displayToast(explain(error, `${name} could not be completed.`), 'error'))
      return false
    } finally {
      dispatch(showBusy(false))
    }
  }
