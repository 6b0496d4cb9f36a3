import {useRef} from 'react'

import {areChangesUnderWay, changesToEnd} from '@/api/request/changesUnderWay'
import {CHANGE_FAILED} from '@/api/request/FetchWrapper'
import {useAuth} from '@/identity/useAuth'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {displayToast, isFailure} from '@/store/toast'

const ASKS_AFTER_MS = 1000

const askToLogOut = async () =>
  (await dialogs.ask(
    'Log out without waiting?',
    'Your last change is still being saved. If you log out now, it may be lost.',
    [
      {text: 'Stay', style: 'cancel'},
      {text: 'Log Out', style: 'destructive'},
    ],
  )) === 1

/**
 * Waits until all changes are saved. If this takes long, asks the user. Resolves to whether to log out: not if a change
 * has failed, because the user must read that.
 */
async function waitForChanges() {
  if (!areChangesUnderWay()) return true
  const {dispatch, getState} = root.store
  const {message: earlier} = getState().toast
  const haveWorked = await Promise.race([
    changesToEnd(),
    new Promise<undefined>(resolve => setTimeout(resolve, ASKS_AFTER_MS, undefined)),
  ])
  if (haveWorked === undefined) return askToLogOut()
  const {message} = getState().toast
  const isToldOfFailure = message !== earlier && isFailure(message)
  // The open page may have told the user, but the menu covers it.
  if (!haveWorked && !isToldOfFailure) dispatch(displayToast(CHANGE_FAILED, 'error'))
  return haveWorked && !isToldOfFailure
}

/**
 * Returns a function for the buttons that log the user out. A sign-out cuts off what is still being saved. On a shared
 * phone, this is often the clock-out at the end of a shift.
 */
export function useLogout() {
  const {logout} = useAuth()
  const isWaiting = useRef(false)
  return async () => {
    if (isWaiting.current) return
    isWaiting.current = true
    const mayLogOut = await waitForChanges()
    isWaiting.current = false
    if (mayLogOut) void logout()
  }
}
