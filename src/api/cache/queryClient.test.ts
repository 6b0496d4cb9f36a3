import {focusManager, onlineManager, QueryObserver} from '@tanstack/react-query'

import {IdleTimeoutError} from '@/platform/withIdleTimeout'

import {ApiError} from '../request/ApiError'
import {queryClient} from './queryClient'

it.each([
  ['retries a query twice after a lost connection', new TypeError('Failed to fetch'), 3],
  ['does not retry a query while offline', new TypeError('Failed to fetch'), 1, false],
  ['does not retry a refused query', new ApiError('No', 403), 1],
  ['does not retry a query after a timeout', new IdleTimeoutError(), 1],
])('%s', async (name, error, times, isOnline = true) => {
  jest.useFakeTimers()
  onlineManager.setOnline(isOnline)
  const ask = jest.fn(() => Promise.reject(error))
  const outcome = queryClient.fetchQuery({queryKey: [name], queryFn: ask}).catch(failure => failure)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(await outcome).toBe(error)
  expect(ask).toHaveBeenCalledTimes(times)
})

it('reloads data on return to the app only if it is older than a minute', async () => {
  jest.useFakeTimers()
  onlineManager.setOnline(true)
  queryClient.mount()
  const ask = jest.fn(async () => 'Digger 9000')
  const stop = new QueryObserver(queryClient, {queryKey: ['assets'], queryFn: ask}).subscribe(() => {})
  const leaveFor = async (awayMs: number) => {
    focusManager.setFocused(false)
    await jest.advanceTimersByTimeAsync(awayMs)
    focusManager.setFocused(true)
  }

  await leaveFor(59_000)
  expect(ask).toHaveBeenCalledTimes(1)
  await leaveFor(2000)
  expect(ask).toHaveBeenCalledTimes(2)
  stop()
  queryClient.unmount()
})
