import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'

import {slice} from './slice'

export type AuthState = {
  /** The access token, under two names: requests that don't use the REST client read one or the other. */
  apiToken: string
  apiJWT: string
  /** An empty record while nobody is signed in. */
  user: Partial<AuthUser>
  userId: number | ''
  errorMessage: string
  didResetPassword: boolean
  cdnUrl: string
  apiUrl: string
}

const initialState: AuthState = {
  apiToken: '',
  apiJWT: '',
  user: {},
  userId: '',
  errorMessage: '',
  didResetPassword: false,
  cdnUrl: BuildConfig.cdnUrl || '',
  apiUrl: BuildConfig.apiUrl || '',
}

const {on, reducer} = slice(initialState)
export const auth = reducer

export const AUTH_SET_TOKEN = 'AUTH / SET TOKEN'
export const authSetToken = on(AUTH_SET_TOKEN, (apiToken: string) => ({apiToken}))

export const AUTH_SET_JWT = 'AUTH / SET JWT'
export const authSetJWT = on(AUTH_SET_JWT, (apiJWT: string) => ({apiJWT}))

export const AUTH_SET_USER = 'AUTH / SET USER'
export const authSetUser = on(AUTH_SET_USER, (user: AuthUser) => ({user}))

export const AUTH_SET_USER_ID = 'AUTH / SET USER ID'
export const authSetUserId = on(AUTH_SET_USER_ID, (userId: number) => ({userId}))

export const AUTH_SET_ERROR = 'AUTH / SET ERROR'
export const authSetErrorMessage = on(AUTH_SET_ERROR, (errorMessage: string) => ({errorMessage}))

export const AUTH_RESET_PASSWORD = 'AUTH / RESET PASSWORD'
export const authResetPassword = on(AUTH_RESET_PASSWORD, (didResetPassword: boolean) => ({didResetPassword}))

export const AUTH_SET_CDN_URL = 'AUTH / SET CDN URL'
export const authSetCdnUrl = on(
  AUTH_SET_CDN_URL,
  (url: string) => ({url}),
  (_, {url}) => ({cdnUrl: url}),
)

export const AUTH_SET_API_URL = 'AUTH / SET API URL'
export const authSetApiUrl = on(
  AUTH_SET_API_URL,
  (url: string) => ({url}),
  (_, {url}) => ({apiUrl: url}),
)

export const AUTH_RESTORE = 'AUTH / RESTORE'
/** Restores what the device has kept since the last run of the app. */
export const authRestore = on(AUTH_RESTORE, (saved: Partial<AuthState>) => saved)
