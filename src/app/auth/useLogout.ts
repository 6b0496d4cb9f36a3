import {useAfterChanges} from '@/app/useAfterChanges'
import {useAuth} from '@/identity/useAuth'

/** Returns a function for the buttons that log the user out. It waits until all changes are saved. */
export function useLogout() {
  const {logout} = useAuth()
  return useAfterChanges({name: 'Log out', button: 'Log Out', run: logout})
}
