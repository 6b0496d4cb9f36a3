import {act, renderHook} from '@testing-library/react-native'

import {getQueueState, useNextTries} from './useNextTries'

const mockNetwork = {type: 'wifi'}
jest.mock('@/platform/networkState', () => ({networkState: {useNetworkState: () => mockNetwork}}))

it('sends again what has failed: after a minute, then more seldom, and as soon as the network is back', () => {
  jest.useFakeTimers()
  const sendAgain = jest.fn()
  const {rerender} = renderHook(
    (status: string) =>
      useNextTries(getQueueState([{status}, {status: 'failed', isRefused: true}]), sendAgain),
    {initialProps: 'uploading'},
  )
  const triesIn = (minutes: number) => {
    sendAgain.mockClear()
    act(() => jest.advanceTimersByTime(minutes * 60_000))
    return sendAgain.mock.calls.length
  }
  const fail = () => ['uploading', 'failed'].forEach(status => rerender(status))
  expect(triesIn(60)).toBe(0)
  fail()
  expect(triesIn(1)).toBe(1)
  fail()
  expect([triesIn(1), triesIn(1)]).toEqual([0, 1])

  mockNetwork.type = 'none'
  rerender('failed')
  mockNetwork.type = 'wifi'
  rerender('failed')
  expect(sendAgain).toHaveBeenCalledTimes(2)

  rerender('success')
  expect(triesIn(60)).toBe(0)
  fail()
  expect(triesIn(1)).toBe(1)
})
