import * as brands from './brands'
import {LOCALHOST_HOSTS, PRODUCTION_HOSTS, STAGING_HOSTS} from './hostTables'
import {JsonReader} from './JsonReader'
import {KernelAuthentication} from './KernelAuthentication'
import {endSession, getSession, isSecureProtocol, mapLevelToRole} from './KernelSession'
import {getContext, getPromotionLevel, getSettings} from './KernelSettings'
import {KernelStorage} from './KernelStorage'

// These tests run as if on one of the platform's web sites, with its cookies and its local store.
jest.mock('./isRunningAsMobile', () => ({isRunningAsMobile: () => false}))

const context = getContext()
const cookies = new Map<string, string>()
const items = new Map<string, string>()
let lastCookie = ''

beforeEach(() => {
  cookies.clear()
  items.clear()
  context.location = {host: 'app.quorbel.example', protocol: 'https:'}
  context.localStorage = {
    getItem: key => items.get(key) ?? null,
    setItem: (key, value) => void items.set(key, value),
    removeItem: key => void items.delete(key),
  }
  context.document = {
    get cookie() {
      return [...cookies].map(([name, value]) => `${name}=${value}`).join('; ')
    },
    set cookie(text) {
      lastCookie = text
      const [, name, value, expires] = /^(.*?)=(.*?);.*Expires=(.*?);/.exec(text)!
      if (new Date(expires) < new Date()) cookies.delete(name)
      else cookies.set(name, value)
    },
  }
})

describe('session', () => {
  it('stores the signed-in user in a cookie until the session ends', () => {
    KernelAuthentication.storeAuthenticationInformation(17, 1854, 'token', ['admin', 'sales'], 'jwt', true)
    KernelAuthentication.setMimic('Zoë 漢')
    expect(KernelAuthentication.getUserId()).toBe(17)
    expect(KernelAuthentication.getRoles()).toEqual(['admin', 'sales'])
    expect(KernelAuthentication.getMimic()).toBe('Zoë 漢')
    expect(KernelAuthentication.isUserAuthenticated()).toBe(true)
    endSession()
    expect(cookies.size).toBe(0)
    expect(KernelAuthentication.isUserAuthenticated()).toBe(false)
  })

  it.each([
    ['admin,,sales', ['admin', 'sales']],
    ['', []],
    ['driver', ['driver']],
  ])('reads the roles "%s"', (roles, expected) => {
    KernelAuthentication.setRoles(roles)
    expect(KernelAuthentication.getRoles()).toEqual(expected)
  })

  it('is empty if its cookie cannot be read', () => {
    cookies.set('session', 'nonsense')
    expect(getSession()).toEqual({cv_api_token: '', cv_user_id: '', cv_company_id: '', cv_user_roles: []})
  })

  it('removes a cookie from the domain of the web site, even if another domain is given', () => {
    KernelStorage.Cookies.remove('session', {domain: '.elsewhere.example'})
    expect(lastCookie).toBe(
      'session=; Path=/; Domain=.quorbel.example; Expires=Fri, 31 Dec 1999 00:00:00 GMT; Secure; SameSite=Strict',
    )
  })

  it('recognizes secure protocols, and translates security levels to roles', () => {
    expect(['https:', 'http:', undefined].map(isSecureProtocol)).toEqual([true, false, false])
    expect([7, '2', 9].map(mapLevelToRole)).toEqual(['driver', 'company-owner', 9])
  })
})

it('stores values under dotted paths in the local store', () => {
  KernelStorage.set('view.map.zoom', 12)
  expect(KernelStorage.get('view')).toBe('{"map":{"zoom":12}}')
  expect(KernelStorage.get('view.map.zoom')).toBe(12)
  KernelStorage.remove('view.map')
  expect(KernelStorage.get('view')).toBe('{}')
  KernelStorage.set('list', [1, 2])
  expect(KernelStorage.get('list')).toBe('[1,2]')
  KernelStorage.remove('list')
  expect(KernelStorage.get('list')).toBeUndefined()
})

it.each([
  ['plain text', 'plain text'],
  ['', ''],
  ['{"a":1}', {a: 1}],
])('reads "%s" as JSON if it is JSON', (text, value) => expect(JsonReader.parse(text)).toEqual(value))

describe('hosts', () => {
  it('finds the promotion level of every known host', () => {
    const isEdition = (host: string) => host === brands.GRAVENOR || host === brands.NZ
    const levelsOf = (table: object) =>
      new Set(
        Object.keys(table)
          .filter(host => !isEdition(host))
          .map(getPromotionLevel),
      )
    expect(levelsOf(PRODUCTION_HOSTS)).toEqual(new Set(['production']))
    expect(levelsOf(STAGING_HOSTS)).toEqual(new Set(['staging']))
    expect(levelsOf(LOCALHOST_HOSTS)).toEqual(new Set(['localhost']))
  })

  it.each([
    ['www.app.quorbel.example', 'production', 'track-customer', 'https://app.quorbel.example'],
    ['localhost:8010', 'localhost', 'track-customer', 'http://localhost:8000'],
    ['localhost:9000', undefined, 'track-customer', 'https://staging-app.quorbel.example'],
    [undefined, undefined, 'track-customer', 'https://staging-app.quorbel.example'],
    ['gravenor.example', 'production', 'oem-customer', 'https://gravenor.example'],
    ['acme.gravenor.example', 'production', 'oem-customer', 'https://acme.gravenor.example'],
    ['a.portal.quorbel-nz.example', 'production', 'oem-provider', 'https://a.portal.quorbel-nz.example'],
    ['staging-acme.gravenor.example', 'staging', 'oem-customer', 'https://staging-acme.gravenor.example'],
    ['portal.elsewhere.example', undefined, 'track-customer', 'https://staging-app.quorbel.example'],
  ])('finds level, distribution and web address of %s', (host, promotionLevel, distributionType, quorbel) => {
    const settings = getSettings({location: {host}})
    expect(settings).toMatchObject({promotionLevel, distributionType, urls: {properties: {quorbel}}})
    expect(settings.env).toBe(promotionLevel === 'production' ? 'production' : 'development')
  })

  it.each([
    ['acme.gravenor.example', 'https://acme.gravenor.example/e-logs'],
    ['acme.quorbel-nz.example', ''],
    ['quorbel-nz.example.gravenor.example', ''],
  ])('finds the address of the electronic logs for %s', (host, elogs) =>
    expect(getSettings({location: {host}}).urls.properties.elogs).toBe(elogs),
  )

  it.each([
    ['staging-olvara-portal.gravenor.example', 'Olvara', 'brand-olvara'],
    ['olva-appra.gravenor.example', 'Olvara', 'brand-olvara'],
    ['Olvara.gravenor.example', 'Corvane', 'brand-corvane'],
    ['olvaras.gravenor.example', 'Corvane', 'brand-corvane'],
    ['fallback.gravenor.example', 'Corvane', 'brand-fallback'],
    ['localhost:8000', 'Corvane', 'brand-corvane'],
  ])('finds the brand for %s', (host, company, classname) =>
    expect(brands.get(host)).toMatchObject({company, classname}),
  )
})
