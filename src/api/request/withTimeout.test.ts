import {withTimeout} from './withTimeout'

afterEach(() => jest.useRealTimers())

it('leaves no timer running after an answer or a failure', async () => {
  jest.useFakeTimers()
  expect(await withTimeout(Promise.resolve('answer'))).toBe('answer')
  expect(await withTimeout(Promise.reject(new Error('offline')))).toBeUndefined()
  expect(jest.getTimerCount()).toBe(0)
})
