import {createContext, useContext} from 'react'

import type {AuthUser} from '@/api-types/people'
import {useAuth0} from '@/app/identity'

export const UserContext = createContext<AuthUser | undefined>(undefined)

/** Whether the app's own part of a sign-in or sign-out is under way. */
export const AuthSetupContext = createContext(false)

/** Who is signed in, and how to sign in and out. */
export function useAuth() {
  const auth0 = useAuth0()
  const user = useContext(UserContext)
  const isAuthSetupInProgress = useContext(AuthSetupContext)
  return {...auth0, user, isAuthInProgress: auth0.isAuthInProgress || isAuthSetupInProgress}
}
