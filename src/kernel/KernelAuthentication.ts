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
 * Who is signed in, for every request. Sign-in, each fresh token and sign-out replace members in place: always
 * call through this object, never keep one of its functions. Until then the members read the kernel's session.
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

/** The operations one by one, as they are before anything replaces them. */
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
