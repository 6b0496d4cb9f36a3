import {useRef} from 'react'

import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {hasPendingChanges, waitForPendingChanges} from '@/api/request/pendingChanges'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {displayToast, isFailure} from '@/store/toast'

const ASKS_AFTER_MS = 1000

type Step = {
  /** What the user wants to do, as in "Log out". */
  name: string
  button: string
  run(): unknown
}

const askToGoOn = async ({name, button}: Step) =>
  (await dialogs.ask(
    `${name} without waiting?`,
    `Your last change is still being saved. If you ${name.toLowerCase()} now, it may be lost.`,
    [
      {text: 'Stay', style: 'cancel'},
      {text: button, style: 'destructive'},
    ],
  )) === 1

/**
 * Waits until all changes are saved. If this takes long, asks the user. Resolves to whether to go on: not if a change
 * has failed, because the user must read that.
 */
async function waitForChanges(step: Step) {
  if (!hasPendingChanges()) return true
  const {dispatch, getState} = root.store
  const {message: earlier} = getState().toast
  const haveWorked = await Promise.race([
    waitForPendingChanges(),
    new Promise<undefined>(resolve => setTimeout(resolve, ASKS_AFTER_MS, undefined)),
  ])
  if (haveWorked === undefined) return askToGoOn(step)
  const {message} = getState().toast
  const isToldOfFailure = message !== earlier && isFailure(message)
  // The open page may have told the user, but the menu covers it.
  if (!haveWorked && !isToldOfFailure) dispatch(displayToast(CHANGE_FAILED, 'error'))
  return haveWorked && !isToldOfFailure
}

/**
 * Returns a function for buttons that cut off what is still being saved, such as "Logout". It waits for that first. On a
 * shared phone, it is often the clock-out at the end of a shift.
 */
export function useAfterChanges(step: Step) {
  const isWaiting = useRef(false)
  return async () => {
    if (isWaiting.current) return
    isWaiting.current = true
    const mayGoOn = await waitForChanges(step)
    isWaiting.current = false
    if (mayGoOn) void step.run()
  }
}
