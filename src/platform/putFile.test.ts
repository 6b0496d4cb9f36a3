import {openLocalFile} from './localFile'
import {putFile} from './putFile'

jest.mock('./localFile', () => ({openLocalFile: jest.fn()}))

it.each([
  [200, '', true],
  [204, '', true],
  [302, '', false],
  [403, '', false],
  [500, '', false],
  [200, '<!doctype html><title>Guest Wi-Fi</title>', false],
])('reports an upload with the answer %d "%s" as successful: %s', async (status, body, isStored) => {
  const file = {upload: async () => ({status, body})}
  jest.mocked(openLocalFile).mockResolvedValue(file as never)
  const upload = putFile('https://files/1', {uri: 'file:///tmp/1.jpg', type: 'image/jpeg'})
  expect(
    await upload.then(
      () => true,
      () => false,
    ),
  ).toBe(isStored)
})

it('aborts an upload after a minute without progress, but not a slow one', async () => {
  jest.useFakeTimers()
  let report = (_progress: {bytesSent: number; totalBytes: number}) => {}
  let signal: AbortSignal | undefined
  const file = {
    upload(_url: string, options: {onProgress: typeof report; signal: AbortSignal}) {
      report = options.onProgress
      signal = options.signal
      return new Promise(() => {})
    },
  }
  jest.mocked(openLocalFile).mockResolvedValue(file as never)
  const failure = jest.fn()
  putFile('https://files/1', {uri: 'file:///tmp/1.mp4', type: 'video/mp4'}).catch(failure)
  for (let bytesSent = 0; bytesSent < 5; bytesSent++) {
    await jest.advanceTimersByTimeAsync(50_000)
    report({bytesSent, totalBytes: 9})
  }
  expect(signal?.aborted).toBe(false)
  await jest.advanceTimersByTimeAsync(60_000)
  expect(signal?.aborted).toBe(true)
  expect(failure).toHaveBeenCalledTimes(1)
  jest.useRealTimers()
})
