import {createContext, useContext} from 'react'

import type {Auth0Service} from './auth0Service'
import {UseAuth0ContextError} from './errors'

export type Auth0State = {
  auth0Service: Auth0Service
  isAuthInProgress: boolean
  isAuthenticated: boolean
  /** The tokens of the running session, always the latest. */
  accessToken: string | undefined
  idToken: string | undefined
  /** These yield a valid token, renewed if need be, and stay the same functions. */
  getAccessToken(): Promise<string>
  getIdToken(): Promise<string>
  /** Resolves with whether a user is signed in. */
  login(): Promise<boolean>
  /** Resolves with whether all went well; the user is signed out in any case. */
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
