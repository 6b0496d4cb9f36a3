import {useRef, useState} from 'react'

import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {trackChange} from '@/api/request/pendingChanges'
import {sendOrFind} from '@/api/request/sendOnce'
import {SOON_MS, withTimeout} from '@/api/request/withTimeout'
import {loadUnlessFresh, loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {dismissError, displayToast} from '@/store/toast'

type Toggle<Entry> = {entry: Entry; turnsOn: boolean}

type Options<Entry> = {
  workOrder: WorkOrder
  idOf: (entry: Entry) => number
  /** The ids of the entries that are on. */
  idsOn: (workOrder: WorkOrder) => number[]
  /** Turns an entry on or off at the server, and tells the user of a failure. */
  turn: (wanted: Toggle<Entry>, held: WorkOrder) => AppThunk<Promise<unknown>>
}

/**
 * For lists whose entries are turned on and off on the server. The list shows a press at once, and sends it after all
 * earlier presses. If it fails, the list shows the old state again. If an answer was lost, this looks on the server, so
 * that nothing is done twice.
 */
export function useOptimisticToggles<Entry>({workOrder, idOf, idsOn, turn}: Options<Entry>) {
  const {id} = workOrder
  const dispatch = useAppDispatch()
  const [waiting, setWaiting] = useState<Toggle<Entry>[]>([])
  /** Resolves to whether the last press has succeeded. */
  const lastPress = useRef(Promise.resolve(true))

  const ids = waiting.reduce((on, {entry, turnsOn}) => {
    const others = on.filter(other => other !== idOf(entry))
    return turnsOn ? [...others, idOf(entry)] : others
  }, idsOn(workOrder))

  const isDone = (held: WorkOrder, {entry, turnsOn}: Toggle<Entry>) =>
    idsOn(held).includes(idOf(entry)) === turnsOn

  /** Loads the work order. If this fails, the press has failed, too. */
  const look = () =>
    dispatch(loadWorkOrder(id)).catch(error => {
      dispatch(displayToast(CHANGE_FAILED, 'error'))
      throw error
    })

  async function send(wanted: Toggle<Entry>, hasLastWorked: boolean) {
    // A colleague may have done the same since the work order was loaded. If the last press has failed, it may have been
    // carried out nevertheless: then nothing is sent before the work order tells.
    await (hasLastWorked ? withTimeout(dispatch(loadUnlessFresh(id, SOON_MS))) : look())
    const held: WorkOrder = dispatch((_, getState) => getState().workOrders.byId[id])
    if (isDone(held, wanted)) return
    await sendOrFind({
      send: () => dispatch(turn(wanted, held)).then(() => true),
      async find() {
        if (!isDone(await look(), wanted)) return undefined
        dispatch(dismissError()) // it has not failed after all
        return true
      },
    })
  }

  /** Turns an entry on or off. Resolves to whether the server has done it. */
  async function press(entry: Entry) {
    if (waiting.length === 0) dispatch(dismissError()) // quick presses must not hide that one of them has failed
    const wanted = {entry, turnsOn: !ids.includes(idOf(entry))}
    setWaiting(others => [...others, wanted])
    const sending = trackChange(lastPress.current.then(hasWorked => send(wanted, hasWorked)))
    lastPress.current = sending.then(
      () => true,
      () => false,
    )
    const hasWorked = await lastPress.current
    setWaiting(others => others.filter(other => other !== wanted))
    return hasWorked
  }
  return {ids, press}
}
