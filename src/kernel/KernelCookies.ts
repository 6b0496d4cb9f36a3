import {getContext, getSettings} from './KernelSettings'

export type CookieOptions = {
  path: string
  domain: string | undefined
  expire: Date
  secure: boolean
  SameSite: string
}

const TWENTY_YEARS_MS = 7300 * 24 * 60 * 60 * 1000
const LONG_AGO = new Date('1999-12-31T00:00:00Z')

export const isSecureProtocol = (protocol?: unknown) => String(protocol).startsWith('https:')

export function getCookieOptions(given: Partial<CookieOptions> = {}): CookieOptions {
  const context = getContext()
  return {
    path: given.path ?? '/',
    domain: getSettings(context).urls.cookie || given.domain,
    expire: given.expire ?? new Date(Date.now() + TWENTY_YEARS_MS),
    secure: given.secure ?? isSecureProtocol(context.location?.protocol),
    SameSite: 'Strict',
  }
}

function writeCookie(name: string, value: string, {path, domain, expire, secure, SameSite}: CookieOptions) {
  const {document} = getContext()
  if (!document) return
  document.cookie = [
    `${encodeURIComponent(name)}=${encodeURIComponent(value)}`,
    `Path=${path}`,
    domain && `Domain=${domain}`,
    `Expires=${expire.toUTCString()}`,
    secure && 'Secure',
    `SameSite=${SameSite}`,
  ]
    .filter(Boolean)
    .join('; ')
}

/** Reads and writes the cookies of a web site. The app itself has no cookies. */
export const KernelCookies = {
  get(name: string) {
    const start = `${encodeURIComponent(name)}=`
    const cookie = getContext()
      .document?.cookie.split('; ')
      .find(entry => entry.startsWith(start))
    return cookie && decodeURIComponent(cookie.slice(start.length))
  },
  set: (name: string, value: string, options?: Partial<CookieOptions>) =>
    writeCookie(name, value, getCookieOptions(options)),
  remove: (name: string, options?: Partial<CookieOptions>) =>
    writeCookie(name, '', {...getCookieOptions(options), expire: LONG_AGO}),
}
