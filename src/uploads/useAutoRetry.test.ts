import {act, renderHook} from '@testing-library/react-native'

import {getQueueState, type WorkOrderPhotoUploadStatus} from './uploadRules'
import {useAutoRetry} from './useAutoRetry'

const mockNetwork = {type: 'wifi'}
jest.mock('@/platform/networkState', () => ({networkState: {useNetworkState: () => mockNetwork}}))

it('retries failed uploads with growing pauses, and at once when the network is back', () => {
  jest.useFakeTimers()
  const retry = jest.fn()
  const {rerender} = renderHook(
    (status: WorkOrderPhotoUploadStatus) =>
      useAutoRetry(getQueueState([{status}, {status: 'failed', isRefused: true}]), retry),
    {initialProps: 'uploading'},
  )
  const triesIn = (minutes: number) => {
    retry.mockClear()
    act(() => jest.advanceTimersByTime(minutes * 60_000))
    return retry.mock.calls.length
  }
  const fail = () => (['uploading', 'failed'] as const).forEach(status => rerender(status))
  expect(triesIn(60)).toBe(0)
  fail()
  expect(triesIn(1)).toBe(1)
  fail()
  expect([triesIn(1), triesIn(1)]).toEqual([0, 1])

  mockNetwork.type = 'none'
  rerender('failed')
  mockNetwork.type = 'wifi'
  rerender('failed')
  expect(retry).toHaveBeenCalledTimes(2)

  rerender('success')
  expect(triesIn(60)).toBe(0)
  fail()
  expect(triesIn(1)).toBe(1)
})
