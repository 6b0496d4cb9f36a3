import {isRunningAsMobile} from './isRunningAsMobile'
import {getContext, getSettings} from './KernelSettings'
import {KernelStorage} from './KernelStorage'

export {isSecureProtocol} from './KernelCookies'

/** Values under the storage names of the settings ("cv_user_id" …). */
export type KernelSession = Record<string, unknown>

export const USER_ROLES = {
  APP_ADMIN: 'admin',
  COMPANY_OWNER: 'company-owner',
  PENDING: 'pending',
  SALES: 'sales',
  SUPERVISOR: 'supervisor',
  OPERATIONS: 'operations',
  DRIVER: 'driver',
} as const

/** Security level to role. */
export const ID_USER_ROLES_MAPPING: Record<string, string> = {
  1: USER_ROLES.APP_ADMIN,
  2: USER_ROLES.COMPANY_OWNER,
  3: USER_ROLES.PENDING,
  4: USER_ROLES.SALES,
  5: USER_ROLES.SUPERVISOR,
  6: USER_ROLES.OPERATIONS,
  7: USER_ROLES.DRIVER,
}

/** The role of a security level; a level without one comes back as it is. */
export const mapLevelToRole = <Level extends string | number>(level: Level) =>
  ID_USER_ROLES_MAPPING[String(level)] ?? level

const SESSION = 'session'
// Left behind by older web sites.
const OLD_SESSION = 'quorbel'

/** Base64 takes one byte for each character, so everything beyond ASCII goes in as a JSON escape. */
const encode = (record: KernelSession) =>
  btoa(
    JSON.stringify(record).replace(
      /[^\0-\x7f]/g,
      character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
    ),
  )

function decode(text: string): KernelSession | undefined {
  try {
    return JSON.parse(atob(text))
  } catch {
    // A cookie can hold anything; what isn't ours is no session.
  }
}

function emptySession(): KernelSession {
  const {apiToken, userId, companyId, roles} = getSettings(getContext()).storage
  return {[apiToken]: '', [userId]: '', [companyId]: '', [roles]: []}
}

export function getSession(): KernelSession {
  const text = isRunningAsMobile() ? KernelStorage.get(SESSION) : KernelStorage.Cookies.get(SESSION)
  return (text ? decode(String(text)) : undefined) ?? emptySession()
}

export function setSession(record: KernelSession) {
  if (isRunningAsMobile()) {
    KernelStorage.set(SESSION, encode(record))
  } else {
    KernelStorage.Cookies.remove(OLD_SESSION)
    KernelStorage.Cookies.set(SESSION, encode(record))
  }
}

export function endSession() {
  if (isRunningAsMobile()) return
  KernelStorage.Cookies.remove(OLD_SESSION)
  KernelStorage.Cookies.remove(SESSION)
}
