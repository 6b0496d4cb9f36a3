import * as brands from './brands'
import {DEFAULT_HOST_SETTINGS, LOCALHOST_HOSTS, PRODUCTION_HOSTS, STAGING_HOSTS} from './hostTables'
import {isRunningAsMobile} from './isRunningAsMobile'
import type {HostSettings, HostTable, PromotionLevel} from './KernelSettings.types'

/** The global scope of the app or web site in which the kernel runs. Any part of it may be missing. */
export type KernelScope = {
  location?: {host?: string; protocol?: string}
  localStorage?: Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>
  document?: {cookie: string}
  __DEV__?: boolean
  kernel?: KernelScratch
}
type KernelScratch = {storage?: Record<string, unknown>}
export type KernelContext = KernelScope & {kernel: KernelScratch}

export type KernelSettings = ReturnType<typeof getSettings>

const PHONE_DIGITS = '15555550100'

const STORAGE_NAMES = {
  userId: 'cv_user_id',
  companyId: 'cv_company_id',
  apiToken: 'cv_api_token',
  jwt: 'jwt',
  roles: 'cv_user_roles',
  loginPayload: 'loginPayload',
  readOnly: 'readOnly',
  mimic: 'mimic',
} as const

const LEVELS: {bit: number; level: PromotionLevel; hosts: HostTable}[] = [
  {bit: 1, level: 'localhost', hosts: LOCALHOST_HOSTS},
  {bit: 2, level: 'staging', hosts: STAGING_HOSTS},
  {bit: 4, level: 'production', hosts: PRODUCTION_HOSTS},
]

export function ensureScratchSpace(context: KernelScope = {}): KernelContext {
  context.kernel ??= {}
  return context as KernelContext
}

export const getContext = (scope?: KernelScope) => ensureScratchSpace(scope ?? (globalThis as KernelScope))

export const getHost = (scope?: KernelScope) => (scope?.location?.host || 'localhost').replace(/^www\./, '')

/**
 * Whether a host belongs to the table of a promotion level. Hosts of a white-label edition follow their own rule, which
 * replaces a match with an earlier key of the table.
 */
function isHostLevel(host: string, hosts: HostTable, bit: number) {
  let isMatched = false
  for (const key of Object.keys(hosts)) {
    isMatched ||= host.startsWith(key)
    if ((key === brands.GRAVENOR || key === brands.NZ) && host.includes(key)) {
      isMatched = brands.isWhiteLabelHost(host, bit)
    }
  }
  return isMatched
}

// Remember the level of each host, because the tables never change and the address of every image needs the settings.
const levelsByHost = new Map<string, (typeof LEVELS)[number] | undefined>()

/** Finds the promotion level of a host. Returns undefined if no table contains the host, or more than one. */
function findLevel(host: string) {
  if (!levelsByHost.has(host)) {
    const claims = LEVELS.filter(({hosts, bit}) => isHostLevel(host, hosts, bit))
    levelsByHost.set(host, claims.length === 1 ? claims[0] : undefined)
  }
  return levelsByHost.get(host)
}

function getHostSettings(host: string): HostSettings {
  const hosts = findLevel(host)?.hosts
  if (!hosts) return DEFAULT_HOST_SETTINGS
  return brands.getWhiteLabelProperties(host, hosts) ?? hosts[host] ?? DEFAULT_HOST_SETTINGS
}

export const getPromotionLevel = (host: string) => findLevel(host)?.level

export const getEnvironment = (host: string) =>
  getPromotionLevel(host) === 'production' ? 'production' : 'development'

export const getCompanyInformation = () => ({phone: `+${PHONE_DIGITS}`})

export const getStorageSettings = () => STORAGE_NAMES

export function getUrls(host: string) {
  const {cdn, api, topics, properties, cookieDomain} = getHostSettings(host)
  return {cdn, api, topics, properties, cookie: cookieDomain}
}

export const getVendorSettings = (host: string) => getHostSettings(host).vendor

export const getDomainDistribution = brands.getDomainType

/** Returns the settings of the scope's host. The app has no host: it uses those of "mobile-dev" or "mobile-prod". */
export function getSettings(scope?: KernelScope) {
  const host = isRunningAsMobile() ? (getContext().__DEV__ ? 'mobile-dev' : 'mobile-prod') : getHost(scope)
  return {
    env: getEnvironment(host),
    company: getCompanyInformation(),
    storage: getStorageSettings(),
    urls: getUrls(host),
    vendor: getVendorSettings(host),
    distributionType: getDomainDistribution(host),
    promotionLevel: getPromotionLevel(host),
    whiteLabel: brands.get(host),
  }
}
