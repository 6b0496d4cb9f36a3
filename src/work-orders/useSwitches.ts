import {useState} from 'react'

import {CHANGE_FAILED} from '@/api/FetchWrapper'
import {sendOnce} from '@/api/sendOnce'
import {byKey} from '@/api/thunks/follow'
import {loadWorkOrder} from '@/api/thunks/workOrders'
import type {WorkOrder} from '@/api-types/workOrders'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import type {AppThunk} from '@/store/thunks'
import {dismissError, displayToast} from '@/store/toast'

type Options<Entry> = {
  workOrder: WorkOrder
  isOn: (workOrder: WorkOrder, entry: Entry) => boolean
  /** It tells of a failure itself. */
  turn: (entry: Entry, isOn: boolean) => AppThunk<Promise<unknown>>
}

const showBusy = byKey('switch')

/**
 * For lists whose entries are turned on and off at the server, one at a time. After an answer that got lost the work
 * order tells what has happened, so that nothing is done twice.
 */
export function useSwitches<Entry>({workOrder, isOn, turn}: Options<Entry>) {
  const dispatch = useAppDispatch()
  const {run} = useOneAtATime()
  const [sendSwitch] = useState(() => sendOnce<{entry: Entry; turnsOn: boolean}, true>())

  const load = () =>
    dispatch(loadWorkOrder(workOrder.id)).catch(error => {
      dispatch(displayToast(CHANGE_FAILED, 'error'))
      throw error
    })

  async function send(entry: Entry, turnsOn: boolean) {
    const {isOutdated} = await sendSwitch(
      {entry, turnsOn},
      {
        async send() {
          await dispatch(turn(entry, turnsOn))
          return true
        },
        async find(earlier) {
          if (isOn(await load(), earlier.entry) !== earlier.turnsOn) return undefined
          dispatch(dismissError())
          return true
        },
      },
    )
    // It was another switch of which nobody knew.
    if (isOutdated) await send(entry, turnsOn)
  }

  async function press(entry: Entry) {
    dispatch(showBusy(true))
    const isDone = await send(entry, !isOn(workOrder, entry)).then(
      () => true,
      () => false,
    )
    dispatch(showBusy(false))
    return isDone
  }
  /** Resolves to whether the server has done it. */
  return (entry: Entry) => run(() => press(entry))
}
