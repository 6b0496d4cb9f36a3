import {useRef} from 'react'

import {areChangesUnderWay, changesToEnd} from '@/api/request/changesUnderWay'
import {useAuth} from '@/identity/useAuth'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {isFailure} from '@/store/toast'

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
  const end = changesToEnd().then(() => 'saved or failed' as const)
  const isQuick = await Promise.race([end, new Promise(resolve => setTimeout(resolve, ASKS_AFTER_MS))])
  if (!isQuick) {
    const answer = await Promise.race([end, askToLogOut()])
    if (typeof answer === 'boolean') return answer
    void dialogs.withdraw()
  }
  return !isFailure(root.store.getState().toast.message)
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
