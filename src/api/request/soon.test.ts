import {soon} from './soon'

afterEach(() => jest.useRealTimers())

it('leaves no timer behind, whether the answer has come or the request has failed', async () => {
  jest.useFakeTimers()
  expect(await soon(Promise.resolve('answer'))).toBe('answer')
  expect(await soon(Promise.reject(new Error('offline')))).toBeUndefined()
  expect(jest.getTimerCount()).toBe(0)
})
