import {useRef, useState} from 'react'

import {noteChange} from '@/api/request/changesUnderWay'
import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {sendOnce} from '@/api/request/sendOnce'
import {SOON_MS, soon} from '@/api/request/soon'
import {loadUnlessFresh, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {dismissError, displayToast, isFailure, type ToastMessage} from '@/store/toast'

type Switch<Entry> = {entry: Entry; turnsOn: boolean}

type Options<Entry> = {
  workOrder: WorkOrder
  idOf: (entry: Entry) => number
  /** The ids of the entries that are on. */
  idsOn: (workOrder: WorkOrder) => number[]
  /** Turns an entry on or off at the server, and tells the user of a failure. */
  turn: (wanted: Switch<Entry>, held: WorkOrder) => AppThunk<Promise<unknown>>
}

/**
 * For lists whose entries are turned on and off on the server. The list shows a press at once, and sends it
 * after all earlier presses. If an answer was lost, it loads the work order to see what has happened, so
 * that nothing is done twice.
 */
export function useSwitches<Entry>({workOrder, idOf, idsOn, turn}: Options<Entry>) {
  const {id} = workOrder
  const dispatch = useAppDispatch()
  const [waiting, setWaiting] = useState<Switch<Entry>[]>([])
  const lastSent = useRef<Promise<unknown>>(undefined)
  const [sendSwitch] = useState(() => sendOnce<Switch<Entry>, true>())
  const shownBefore = useRef<ToastMessage>(undefined)

  const ids = waiting.reduce((on, {entry, turnsOn}) => {
    const others = on.filter(other => other !== idOf(entry))
    return turnsOn ? [...others, idOf(entry)] : others
  }, idsOn(workOrder))

  const isDone = (held: WorkOrder, {entry, turnsOn}: Switch<Entry>) =>
    idsOn(held).includes(idOf(entry)) === turnsOn

  async function send(wanted: Switch<Entry>) {
    // A colleague may have done the same since the work order was loaded.
    await soon(dispatch(loadUnlessFresh(id, SOON_MS)))
    const held: WorkOrder = dispatch((_, getState) => getState().workOrders.byId[id])
    if (isDone(held, wanted)) return
    const {isOutdated} = await sendSwitch(wanted, {
      async send() {
        shownBefore.current = dispatch((_, getState) => getState().toast.message)
        await dispatch(turn(wanted, held))
        return true
      },
      async find(earlier) {
        const now = await dispatch(loadWorkOrder(id)).catch(error => {
          dispatch(displayToast(CHANGE_FAILED, 'error'))
          throw error
        })
        if (!isDone(now, earlier)) return undefined
        dispatch(dismissError())
        // This press has not failed after all, but one before it may have.
        const before = shownBefore.current
        if (before && isFailure(before)) dispatch(displayToast(before.text, before.type))
        return true
      },
    })
    // An earlier press had succeeded after all. This press must still be sent.
    if (isOutdated) await send(wanted)
  }

  /** Turns an entry on or off. Resolves with true if the server has done it. */
  async function press(entry: Entry) {
    // Quick presses must not hide at once that one of them has failed.
    if (waiting.length === 0) {
      dispatch(dismissError())
      shownBefore.current = undefined
    }
    const wanted = {entry, turnsOn: !ids.includes(idOf(entry))}
    setWaiting(others => [...others, wanted])
    const sending = noteChange(Promise.resolve(lastSent.current).then(() => send(wanted)))
    lastSent.current = sending.catch(() => {})
    try {
      await sending
      return true
    } catch {
      return false
    } finally {
      setWaiting(others => others.filter(other => other !== wanted))
    }
  }
  return {ids, press}
}
