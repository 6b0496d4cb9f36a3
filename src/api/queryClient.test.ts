import {onlineManager} from '@tanstack/react-query'

import {SilenceError} from '@/platform/giveUpOnSilence'

import {ApiError} from './fetchAndValidate'
import {queryClient} from './queryClient'

it.each([
  ['after a lost connection', new TypeError('Failed to fetch'), 3],
  ['not without a connection', new TypeError('Failed to fetch'), 1, false],
  ['not after a refusal', new ApiError('No', 403), 1],
  ['not after minutes without an answer', new SilenceError(), 1],
])('asks again by itself %s', async (name, error, times, isOnline = true) => {
  jest.useFakeTimers()
  onlineManager.setOnline(isOnline)
  const ask = jest.fn(() => Promise.reject(error))
  const outcome = queryClient.fetchQuery({queryKey: [name], queryFn: ask}).catch(failure => failure)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(await outcome).toBe(error)
  expect(ask).toHaveBeenCalledTimes(times)
})
