import {getUserId, KernelAuthentication} from './KernelAuthentication'
import {getSettings, type KernelScope} from './KernelSettings'
import {RuntimeStorage} from './RuntimeStorage'

const scope = globalThis as KernelScope

const original = {...KernelAuthentication}
afterEach(() => void Object.assign(KernelAuthentication, original))

it('ignores storeAuthenticationInformation in the mobile app', () => {
  KernelAuthentication.storeAuthenticationInformation(17, 1854, 'token', ['admin'], 'jwt', true)
  expect(KernelAuthentication.getUserId()).toBe('')
  expect(KernelAuthentication.getCompanyId()).toBe('')
  expect(KernelAuthentication.getToken()).toBe('')
  expect(KernelAuthentication.getJWT()).toBeUndefined()
  expect(KernelAuthentication.getRoles()).toEqual([])
  expect(KernelAuthentication.isUserAuthenticated()).toBe(false)
})

it('uses replaced functions, but the exported functions keep reading the session', () => {
  Object.assign(KernelAuthentication, {getToken: () => 'fresh', getUserId: () => 17})
  expect(KernelAuthentication.isUserAuthenticated()).toBe(true)
  expect(getUserId()).toBe('')
})

it.each([
  [true, 'development', 'staging'],
  [false, 'production', 'production'],
])('uses app settings, not web host settings (debug build: %s)', (isDebugBuild, env, promotionLevel) => {
  const isDebugNow = scope.__DEV__
  scope.__DEV__ = isDebugBuild
  const settings = getSettings({location: {host: 'portal.gravenor.example'}})
  scope.__DEV__ = isDebugNow
  expect(settings).toMatchObject({env, promotionLevel, distributionType: 'track-customer'})
  expect(settings.whiteLabel).toMatchObject({name: 'Quorbel', classname: 'brand-corvane'})
  expect(settings.urls.cookie).toBeUndefined()
})

it('remembers values under dotted paths until they are removed', () => {
  const company = {name: 'Gravel & Sons'}
  RuntimeStorage.set('company.information', company)
  expect(RuntimeStorage.get('company')).toEqual({information: company})
  RuntimeStorage.remove('company.information')
  expect(RuntimeStorage.get('company')).toEqual({})
  expect(RuntimeStorage.get('company.information.name')).toBeUndefined()
})
