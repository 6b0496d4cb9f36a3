import type {AuthUser} from '@/api-types/people'
import {KernelAuthentication, type KernelAuthenticationMembers} from '@/kernel/KernelAuthentication'

/** Replaces the given members of `KernelAuthentication`. Its other members stay as they are. */
export function setKernelAuthentication(members: Partial<KernelAuthenticationMembers>) {
  Object.assign(KernelAuthentication, members)
}

export const withToken = (accessToken: string): Partial<KernelAuthenticationMembers> => ({
  getToken: () => accessToken,
  getJWT: () => accessToken,
})

// The identity provider manages the session. No other code may start, change or end it.
const doNothing = () => {}

export const signedIn = (accessToken: string, user: AuthUser): Partial<KernelAuthenticationMembers> => ({
  ...withToken(accessToken),
  getUserId: () => user.user_id,
  getCompanyId: () => user.company_id,
  getRoles: () => [],
  isUserAuthenticated: () => true,
  logout: doNothing,
  startSession: doNothing,
  storeAuthenticationInformation: doNothing,
  setToken: doNothing,
  setJWT: doNothing,
  setUserId: doNothing,
  setCompanyId: doNothing,
  setRoles: doNothing,
})

export const signedOut: Partial<KernelAuthenticationMembers> = {
  ...withToken(''),
  getUserId: () => undefined,
  getCompanyId: () => undefined,
  getRoles: () => [],
  isUserAuthenticated: () => false,
}
