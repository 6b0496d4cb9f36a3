import {ADA, BEN, credentialsOf} from '@/identity/testing/device'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

import type {BleAdvertisementPayload} from './payload'
import {sendTrackerBleAdvertisement} from './sendTrackerBleAdvertisement'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))

const token = credentialsOf(ADA).accessToken
const fetch = jest.fn<Promise<Response>, [url: string, request: RequestInit]>()
const send = () => sendTrackerBleAdvertisement('0A1B2C', {rssi: -70} as BleAdvertisementPayload)
const signIn = ({userId}: typeof ADA) =>
  Object.assign(KernelAuthentication, {isUserAuthenticated: () => true, getUserId: () => userId})

beforeEach(() => {
  globalThis.fetch = fetch.mockReset() as never
  signIn(ADA)
  setTokenSource(async () => token)
})

it.each([
  ['known tag', () => new Response(null, {status: 204}), 'done'],
  ['server error', () => new Response(null, {status: 500}), 'done'],
  ['login page of a guest network', () => new Response('<!doctype html>'), 'done'],
  ['unknown tag', () => new Response(null, {status: 404}), 'Tracker not found in our system'],
  ['no connection', () => Promise.reject(new Error('Network request failed')), 'done'],
])('fails only if the server does not know the tag: %s', async (_, answer, outcome) => {
  fetch.mockImplementation(async () => answer())
  expect(
    await send().then(
      () => 'done',
      ({message}) => message,
    ),
  ).toBe(outcome)
  expect(fetch.mock.lastCall).toMatchObject([
    'https://api.test/trackers/0A1B2C/ble-advertisements',
    {method: 'POST', headers: {Authorization: `Bearer ${token}`}, body: '{"rssi":-70}'},
  ])
})

it('sends nothing and does not fail if no token is available', async () => {
  setTokenSource(async () => {
    throw new Error('Network request failed')
  })
  await expect(send()).resolves.toBeUndefined()
  expect(fetch).not.toHaveBeenCalled()
})

it('sends nothing if another user signs in while the token is loading', async () => {
  setTokenSource(async () => {
    signIn(BEN)
    return token
  })
  await expect(send()).rejects.toThrow()
  expect(fetch).not.toHaveBeenCalled()
})
