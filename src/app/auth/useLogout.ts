import {useAuth} from '@/identity/useAuth'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {getUnsent} from '@/store/leftBehind'

const CHOICES = [
  {text: 'Stay', style: 'cancel'},
  {text: 'Logout', style: 'destructive'},
] as const

const askToLeaveUnsent = async () =>
  CHOICES[
    await dialogs.ask(
      'Not everything is saved yet',
      'Texts or photos of yours have not reached the server. They go on when you sign in again, but are lost if Ambrel is closed before that.',
      [...CHOICES],
    )
  ]?.text === 'Logout'

/** Signs the user out, who is warned first if something is still on its way. */
export function useLogout() {
  const {logout} = useAuth()
  return async () => {
    if (!getUnsent(root.store.getState()) || (await askToLeaveUnsent())) await logout()
  }
}
