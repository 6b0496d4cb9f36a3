import {AppState} from 'react-native'

import {createFlagClient} from './flags'

jest.mock('@react-native-async-storage/async-storage', () => ({
  default: jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
}))

const requests: FakeRequest[] = []

/** The connection over which the service sends its flags. */
class FakeRequest {
  static LOADING = 3
  readyState = 0
  status = 200
  responseText = ''
  onprogress = () => {}
  open() {
    requests.push(this)
  }
  setRequestHeader() {}
  send() {}
  abort() {}
  answer(isOn: boolean) {
    this.readyState = FakeRequest.LOADING
    this.responseText = `event: put\ndata: {"NewRouter":{"version":1,"value":${isOn}}}\n\n`
    this.onprogress()
  }
}

/** Starts the service once and returns the flags that the app gets. Without an answer, the service can't be reached. */
async function flagsOfRun(answer?: boolean) {
  requests.length = 0
  const client = createFlagClient()
  const flags = client.configure({mobileKey: 'key'}, {key: '42', kind: 'user'}).then(client.allFlags)
  while (requests.length === 0) await jest.advanceTimersByTimeAsync(10)
  if (answer !== undefined) requests[0].answer(answer)
  await jest.advanceTimersByTimeAsync(15_000)
  await client.close()
  return flags
}

it('uses the flags of the last run only if the flag service cannot be reached', async () => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation()
  // As while the phone asks whether the app may use the position.
  AppState.currentState = 'background'
  // The statistics of the service are sent over a connection that never answers.
  Object.assign(globalThis, {XMLHttpRequest: FakeRequest, fetch: () => new Promise(() => {})})

  expect(await flagsOfRun(true)).toEqual({NewRouter: true})
  expect(await flagsOfRun(false)).toEqual({NewRouter: false})
  expect(await flagsOfRun()).toEqual({NewRouter: false})
  jest.useRealTimers()
})
