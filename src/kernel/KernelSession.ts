import {isRunningAsMobile} from './isRunningAsMobile'
import {getContext, getSettings} from './KernelSettings'
import {KernelStorage} from './KernelStorage'

export {isSecureProtocol} from './KernelCookies'

/** The values of a session. Their keys are the storage names from the settings, such as "cv_user_id". */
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

/** The role that belongs to each security level. */
export const ID_USER_ROLES_MAPPING: Record<string, string> = {
  1: USER_ROLES.APP_ADMIN,
  2: USER_ROLES.COMPANY_OWNER,
  3: USER_ROLES.PENDING,
  4: USER_ROLES.SALES,
  5: USER_ROLES.SUPERVISOR,
  6: USER_ROLES.OPERATIONS,
  7: USER_ROLES.DRIVER,
}

/** Returns the role of a security level. A level without a role is returned unchanged. */
export const mapLevelToRole = <Level extends string | number>(level: Level) =>
  ID_USER_ROLES_MAPPING[String(level)] ?? level

const SESSION = 'session'
// The name of the cookie that older web sites have left.
const OLD_SESSION = 'quorbel'

/** Writes the session as Base64. Escapes all but ASCII, because `btoa` accepts only characters of one byte. */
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
    // A cookie can contain anything. If it can't be read, it is not our session.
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
