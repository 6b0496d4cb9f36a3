import {createContext, useContext} from 'react'

import type {AuthUser} from '@/api-types/people'
import {useAuth0} from '@/identity'

export const UserContext = createContext<AuthUser | undefined>(undefined)

/** Returns who is signed in, and the functions to sign in and out. */
export function useAuth() {
  return {...useAuth0(), user: useContext(UserContext)}
}
