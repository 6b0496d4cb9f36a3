import {QueryObserver} from '@tanstack/react-query'
import {act, renderHook} from '@testing-library/react-native'
import {AppState, type AppStateStatus} from 'react-native'

import {queryClient} from '@/api/cache/queryClient'

import {useDeviceStateForQueries} from './useDeviceStateForQueries'

const mockNetwork = {type: 'wifi'}
jest.mock('@/platform/networkState', () => ({networkState: {useNetworkState: () => ({...mockNetwork})}}))

beforeEach(() => queryClient.mount())
afterEach(() => {
  queryClient.clear()
  queryClient.unmount()
})

it('reloads failed data when the phone switches to another network', async () => {
  const load = jest.fn().mockRejectedValueOnce(new Error('no answer')).mockResolvedValue('place')
  const options = {queryKey: ['place'], queryFn: load, retry: false}
  const stop = new QueryObserver(queryClient, options).subscribe(() => {})
  const {rerender} = renderHook(useDeviceStateForQueries)
  await act(async () => {})
  expect(load).toHaveBeenCalledTimes(1)
  mockNetwork.type = 'cellular'
  await act(async () => rerender({}))
  expect(load).toHaveBeenCalledTimes(2)
  stop()
})

it('reloads data after two minutes in the background, but not after a short switch to another app', async () => {
  const listeners: (() => void)[] = []
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener as () => void)
    return {remove() {}}
  })
  const go = (state: AppStateStatus) =>
    act(async () => {
      AppState.currentState = state
      listeners.forEach(tell => tell())
    })
  const load = jest.fn().mockResolvedValue('place')
  const stop = new QueryObserver(queryClient, {queryKey: ['place'], queryFn: load}).subscribe(() => {})
  renderHook(useDeviceStateForQueries)
  await go('active')
  let now = Date.now() + 120_000
  jest.spyOn(Date, 'now').mockImplementation(() => now)
  await go('background')
  await go('active')
  expect(load).toHaveBeenCalledTimes(1)

  await go('background')
  now += 120_000
  await go('active')
  expect(load).toHaveBeenCalledTimes(2)
  stop()
})
