import {NavigationContext, NavigationRouteContext} from '@react-navigation/native'
import {act, renderHook} from '@testing-library/react-native'
import {useEffect, type PropsWithChildren} from 'react'

import {TopicsClientProvider} from './TopicsClientProvider'
import {useDebouncedTopicSubscription} from './useDebouncedTopicSubscription'
import {useTopicSubscription} from './useTopicSubscription'

type Message = {n: number}

/** One connection, as the server sees it. */
type Connection = {
  url: string
  headers: Record<string, string>
  send(text: string): void
  lose(): void
  signal: AbortSignal
}
const connections: Connection[] = []
const latest = () => connections.at(-1)!

let tokens = 0
const getAuthToken = jest.fn(async (_refusedToken?: string) => `token-${++tokens}`)

const App = ({children}: PropsWithChildren) => (
  <TopicsClientProvider apiUrl="https://topics.test" getAuthToken={getAuthToken}>
    {children}
  </TopicsClientProvider>
)

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'warn').mockImplementation()
  connections.length = 0
  tokens = 0
  globalThis.fetch = (async (url: string, {headers, signal}: Connection) => {
    const body = new ReadableStream<Uint8Array>({
      start(stream) {
        const lose = () => stream.error(new Error('Connection lost'))
        signal.addEventListener('abort', lose)
        connections.push({
          url,
          headers,
          signal,
          lose,
          send: text => stream.enqueue(new TextEncoder().encode(text)),
        })
      },
    })
    return {ok: true, body}
  }) as unknown as typeof fetch
})
afterEach(() => jest.useRealTimers())

const wait = (ms = 10) => act(() => jest.advanceTimersByTimeAsync(ms))
const event = (n: number) => `id: ${n}/0\ndata: {"n":${n}}\n\n`
const topic = (options = {}) => ({name: 'asset-statuses', streamId: 'details', options})

it('delivers each message once, even after a lost connection', async () => {
  const seen: (Message | undefined)[] = []
  const {unmount} = renderHook(
    () => {
      const message = useTopicSubscription<Message>(topic({asset_ids: [7], enabled: true}), [7])
      useEffect(() => void seen.push(message), [message])
    },
    {wrapper: App},
  )
  await wait()
  expect(latest().url).toBe(
    'https://topics.test/asset-statuses?stream=details&options=%7B%22asset_ids%22%3A%5B7%5D%7D',
  )

  // The connection is cut inside the third message, and a part ends inside a line break.
  latest().send(event(1).replace(/\n/g, '\r\n') + 'id: 2/0\r')
  latest().send('\n:heartbeat\r\ndata: {"n"\r\ndata: :2}\r\n\r\nid: 3/0\ndata: {"n"')
  await wait()
  latest().lose()
  await wait(1000)

  expect(connections).toHaveLength(2)
  expect(latest().headers).toMatchObject({'last-event-id': '2/0', authorization: 'Bearer token-2'})
  latest().send(event(3) + event(4) + 'data: nonsense\n\n')
  for (let drawing = 0; drawing < 3; drawing++) await wait()
  expect(seen).toEqual([undefined, {n: 1}, {n: 2}, {n: 3}, {n: 4}])

  unmount()
  expect(latest().signal.aborted).toBe(true)
  await wait(60_000)
  expect(connections).toHaveLength(2)
})

it('reconnects when the connection has gone silent', async () => {
  renderHook(() => useTopicSubscription(topic(), []), {wrapper: App})
  await wait(50_000)
  latest().send(':heartbeat\n\n')
  await wait(50_000)
  expect(connections).toHaveLength(1)
  await wait(15_000)
  expect(connections).toHaveLength(2)
})

it('reconnects with a new token after a 401', async () => {
  const connect = globalThis.fetch
  globalThis.fetch = async () => {
    globalThis.fetch = connect
    return new Response(null, {status: 401})
  }
  renderHook(() => useTopicSubscription(topic(), []), {wrapper: App})
  await wait(2000)
  expect(getAuthToken).toHaveBeenLastCalledWith('token-1')
  expect(latest().headers).toMatchObject({authorization: 'Bearer token-2'})
})

it('connects only when it is enabled, and reconnects for another asset', async () => {
  const {rerender, result} = renderHook(
    ({assetId}: {assetId?: number}) =>
      useTopicSubscription(topic({asset_ids: [assetId], enabled: Boolean(assetId)}), [assetId]),
    {wrapper: App, initialProps: {}},
  )
  await wait()
  expect(connections).toEqual([])

  rerender({assetId: 7})
  await wait()
  latest().send(event(1))
  await wait()
  expect(result.current).toEqual({n: 1})

  rerender({assetId: 8})
  await wait()
  expect(connections.map(({signal}) => signal.aborted)).toEqual([true, false])
  expect(latest().url).toContain('%5B8%5D')
  expect(result.current).toBeUndefined()
})

it('collects messages until no new one has come for a second', async () => {
  const {result} = renderHook(() => useDebouncedTopicSubscription<Message>(topic(), []), {wrapper: App})
  await wait()
  latest().send(event(1))
  await wait(900)
  latest().send(event(2))
  await wait(900)
  expect(result.current).toEqual([])
  await wait(100)
  expect(result.current).toEqual([{n: 1}, {n: 2}])

  latest().send(event(3))
  await wait(1000)
  expect(result.current).toEqual([{n: 3}])
})

it.each(['another stack', 'another screen of the same kind'])(
  'disconnects while covered by %s, then continues after the last message',
  async cover => {
    const route = {key: '1', name: 'Details'}
    let isCovered = false
    const listeners = new Set<() => void>()
    const addListener = (_: string, listener: () => void) => {
      listeners.add(listener)
      return () => listeners.delete(listener)
    }
    const stack = {addListener, isFocused: () => !isCovered || cover !== 'another stack'}
    const navigation = {
      addListener,
      getParent: () => stack,
      getState: () => ({
        routes: [route, {key: '2', name: isCovered && cover !== 'another stack' ? 'Details' : 'Form'}],
      }),
    }
    const setCovered = async (covered: boolean) => {
      isCovered = covered
      act(() => listeners.forEach(listener => listener()))
      await wait()
    }
    const {result} = renderHook(() => useTopicSubscription<Message>(topic(), []), {
      wrapper: ({children}: PropsWithChildren) => (
        <NavigationContext value={navigation as never}>
          <NavigationRouteContext value={route}>
            <App>{children}</App>
          </NavigationRouteContext>
        </NavigationContext>
      ),
    })
    await wait()
    latest().send(event(1))
    await wait()

    await setCovered(true)
    expect(latest().signal.aborted).toBe(true)
    expect(result.current).toEqual({n: 1})

    await setCovered(false)
    expect(connections).toHaveLength(2)
    expect(latest().headers).toMatchObject({'last-event-id': '1/0'})
  },
)
