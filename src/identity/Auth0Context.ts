import {createContext, useContext} from 'react'

import type {Auth0Service} from './auth0Service'
import {UseAuth0ContextError} from './errors'

export type Auth0State = {
  auth0Service: Auth0Service
  isAuthInProgress: boolean
  isAuthenticated: boolean
  /** The latest access token of the signed-in user. */
  accessToken: string | undefined
  /** The latest id token of the signed-in user. */
  idToken: string | undefined
  /** Resolves with a valid access token, and renews it first if it has expired. The function itself never changes. */
  getAccessToken(): Promise<string>
  /** Resolves with a valid id token, and renews it first if it has expired. The function itself never changes. */
  getIdToken(): Promise<string>
  /** Signs a user in and resolves with whether that worked. The user has already been told of a failure. */
  login(): Promise<boolean>
  /** Signs the user out in any case. Resolves with false if a step of the sign-out failed. */
  logout(): Promise<boolean>
}

export const Auth0Context = createContext<Auth0State | undefined>(undefined)

export function useAuth0() {
  const state = useContext(Auth0Context)
  if (!state) throw new UseAuth0ContextError()
  return state
}

export const useAccessToken = () => useAuth0().accessToken
export const useIdToken = () => useAuth0().idToken
