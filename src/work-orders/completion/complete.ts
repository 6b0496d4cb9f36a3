import type {QueryClient} from '@tanstack/react-query'

import {noteChange} from '@/api/request/changesUnderWay'
import {explain, refuse} from '@/api/request/fetchAndValidate'
import {byKey} from '@/api/thunks/follow'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {dismissToast, displayToast} from '@/store/toast'

import type {CloseOnce, Closing} from './closeOnce'
import {leaveCompleted} from './leaveCompleted'
import {type LoadedWorkOrder, loadForCompletion} from './loadForCompletion'
import {showClosed} from './showClosed'

export {refuse}

/**
 * Names a running completion. Each record has its own name, so that a completion that hangs doesn't block the others.
 */
export const completionKey = (id: number) => `complete ${id}`

/** What the form of a work order or an inspection passes on to its completion. */
export type Tools<Changes extends Closing> = {
  close: CloseOnce<Changes>
  cache: QueryClient
  /** The machine whose readings were entered. */
  assetId?: number | null
}

type Completion<Changes extends Closing> = Tools<Changes> & {
  id: number
  /** What the user calls the record, for example "INSP-84". */
  name: string
  changes: Changes
  /** Refuses if the record must not be closed like this. It gets the record as the server holds it now. */
  check: (loaded: LoadedWorkOrder) => void | Promise<void>
  successText?: string
  currentLocation: {latitude?: number; longitude?: number}
}

/**
 * Closes a work order or an inspection. Resolves with true if the form can be closed. If not,
 * the user has been told why.
 */
export const complete =
  <Changes extends Closing>(completion: Completion<Changes>): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const {id, name, changes, close, check, successText, cache, assetId, currentLocation} = completion

    /** Loads the record again and checks it, because a colleague may have changed it since the form was opened. */
    const checkAnew = async () => {
      const loaded = await dispatch(loadForCompletion(id, cache))
      if (loaded.isFinished)
        refuse(`${name} has been completed in the meantime. What you entered here was not saved.`)
      if (loaded.workOrder.asset_id !== assetId)
        refuse(`${name} has been given another machine. Please close this form and complete it anew.`)
      await check(loaded)
    }

    const showBusy = byKey(completionKey(id))
    dispatch(dismissToast())
    dispatch(showBusy(true))
    try {
      const {result: closed, isOutdated = false} = await dispatch(close(changes, checkAnew))
      void dispatch(showClosed(closed, cache))
      if (isOutdated) {
        const text = `${name} was already completed on your last try, without your latest changes.`
        dispatch(displayToast(text, 'warning'))
      } else if (successText) dispatch(displayToast(successText, 'success'))
      void noteChange(dispatch(leaveCompleted(id, name, currentLocation)))
      return !isOutdated
    } catch (error) {
      logError('complete', {error, context: {workOrderId: id}})
      dispatch(displayToast(explain(error, `${name} could not be completed.`), 'error'))
      return false
    } finally {
      dispatch(showBusy(false))
    }
  }
