import {endSession, getSession, setSession, type KernelSession} from './KernelSession'
import {getContext, getSettings} from './KernelSettings'

type Id = number | string | undefined
type Token = string | undefined

export type KernelAuthenticationMembers = {
  getUserId(): Id
  setUserId(id: Id): void
  getRoles(): string[]
  setRoles(roles: string[] | string): void
  getCompanyId(): Id
  setCompanyId(id: Id): void
  getToken(): Token
  setToken(token: Token): void
  getJWT(): Token
  setJWT(token: Token): void
  getReadOnly(): boolean | undefined
  setReadOnly(isReadOnly: boolean | undefined): void
  getMimic(): unknown
  setMimic(marker: unknown): void
  isUserAuthenticated(): boolean
  logout(): void
  startSession(record: KernelSession): void
  storeAuthenticationInformation(
    userId: Id,
    companyId: Id,
    token: Token,
    roles: string[] | string,
    jwt: Token,
    isReadOnly: boolean | undefined,
  ): void
}

const storageNames = () => getSettings(getContext()).storage
type Field = keyof ReturnType<typeof storageNames>

const getFromSession = <Value>(field: Field) => getSession()[storageNames()[field]] as Value

const setToSession = (field: Field, value: unknown) =>
  KernelAuthentication.startSession({...getSession(), [storageNames()[field]]: value})

/**
 * Tells every request who is signed in. Sign-in, token renewal and sign-out replace functions of this object. So always
 * call them through the object, and never keep one of them. Until then, they read the kernel's session.
 */
export const KernelAuthentication: KernelAuthenticationMembers = {
  getUserId: () => getFromSession('userId'),
  setUserId: id => setToSession('userId', id),
  getRoles: () =>
    String(getFromSession('roles') ?? [])
      .split(',')
      .filter(Boolean),
  setRoles: roles => setToSession('roles', Array.isArray(roles) ? roles.join(',') : roles),
  getCompanyId: () => getFromSession('companyId'),
  setCompanyId: id => setToSession('companyId', id),
  getToken: () => getFromSession('apiToken'),
  setToken: token => setToSession('apiToken', token),
  getJWT: () => getFromSession('jwt'),
  setJWT: token => setToSession('jwt', token),
  getReadOnly: () => getFromSession('readOnly'),
  setReadOnly: isReadOnly => setToSession('readOnly', isReadOnly),
  getMimic: () => getFromSession('mimic'),
  setMimic: marker => setToSession('mimic', marker),
  isUserAuthenticated: () => Boolean(KernelAuthentication.getToken()),
  logout: () => endSession(),
  startSession: record => setSession(record),
  storeAuthenticationInformation(userId, companyId, token, roles, jwt, isReadOnly) {
    KernelAuthentication.setUserId(userId)
    KernelAuthentication.setCompanyId(companyId)
    KernelAuthentication.setToken(token)
    KernelAuthentication.setRoles(roles)
    KernelAuthentication.setJWT(jwt)
    KernelAuthentication.setReadOnly(isReadOnly)
  },
}

/** The original functions, as they are before a sign-in replaces members of `KernelAuthentication`. */
export const {
  getUserId,
  setUserId,
  getRoles,
  setRoles,
  getCompanyId,
  setCompanyId,
  getToken,
  setToken,
  getJWT,
  setJWT,
  getReadOnly,
  setReadOnly,
  getMimic,
  setMimic,
  isUserAuthenticated,
  logout,
  startSession,
  storeAuthenticationInformation,
} = KernelAuthentication
