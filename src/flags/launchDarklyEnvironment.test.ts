import {generateFakeIdentity} from '@/analytics/fakeIdentities'
import {tallibarEnvironment} from '@/analytics/tallibarEnvironment'
import {createFlagClient} from '@/platform/flags'

import {createFeatureEnv} from './launchDarklyEnvironment'

jest.mock('@/platform/flags', () => ({createFlagClient: jest.fn()}))

const identity = generateFakeIdentity({unique_identity: 'Ann (7)'})

beforeEach(() => void jest.spyOn(console, 'info').mockImplementation())

it('throws an error at the start if there is no client side id', () => {
  const env = createFeatureEnv()
  expect(() => env.boot(identity)).toThrow('Cannot boot Launch Darkly: client side id is not set!')
  expect(env.getClient()).toBeUndefined()
})

it('notifies listeners only of changed flags, and not after they have unsubscribed', async () => {
  const allFlags = jest.fn().mockResolvedValue({a: true})
  const configure = jest.fn()
  jest.mocked(createFlagClient).mockReturnValue({allFlags, configure, close: jest.fn()})
  jest.spyOn(tallibarEnvironment, 'getLaunchDarklyClientSideId').mockReturnValue('key')
  const [leaving, staying] = [jest.fn(), jest.fn()]
  const env = createFeatureEnv()
  const leave = env.subscribe(leaving)
  env.subscribe(staying)

  await env.boot(identity)
  expect(configure.mock.calls[0][1]).toMatchObject({kind: 'tallibar-identity', key: 'Ann (7)'})
  expect(env.isReady).toBe(true)
  await env.updateFlags()
  expect(staying).toHaveBeenCalledTimes(1)

  leave()
  leave()
  allFlags.mockResolvedValue({a: false})
  await env.updateFlags()
  expect(leaving).toHaveBeenCalledTimes(1)
  expect(staying).toHaveBeenCalledTimes(2)
  expect(env.getFlags()).toEqual({a: false})
})
