import {gql} from '@apollo/client'

import {logService} from '@/platform/logService'
import root, {resetAppState} from '@/store'

import {createApolloClient} from './createApolloClient'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))

// The client needs `WebSocket` and `navigator`, which Jest doesn't have.
const sockets: string[] = []
class FailingSocket {
  onclose?: (event: {code: number; reason: string}) => void
  constructor(url: string) {
    sockets.push(url)
    setTimeout(() => this.onclose?.({code: 4500, reason: 'Internal server error'}))
  }
}
Object.assign(globalThis, {WebSocket: FailingSocket, navigator: {userAgent: ''}})

const inventory = {}
const fleet = {clientName: 'FleetGraphQLAPI'}
const query = gql`
  query Anything {
    anything
  }
`

const requests: {url: string; headers: Record<string, string>}[] = []
let reply: {status: number; body: unknown}

beforeEach(() => {
  requests.length = 0
  root.store.dispatch(resetAppState())
  globalThis.fetch = (async (url: string, {headers}: {headers: Record<string, string>}) => {
    requests.push({url, headers})
    return new Response(JSON.stringify(reply.body), {status: reply.status})
  }) as typeof fetch
})

const ask = (context: object, getToken = async () => 'token') => {
  const {client} = createApolloClient(getToken)
  return client.query({query, context, fetchPolicy: 'no-cache'})
}

const fault = (status_code?: number, message = 'Taken') => ({
  message,
  ...(status_code && {extensions: {status_code}}),
})

it.each([
  [401, {}, 'You are not logged in. Please log in and try again.'],
  [404, {message: 'no'}, 'NE404: An error has occurred. Please try again.'],
  [500, {message: 'Out of fuel.'}, 'Out of fuel. Please try again shortly.'],
  [500, null, 'NE500: An error has occurred. Please try again.'],
  [200, {errors: [fault(403)]}, 'You do not have permission to do that.'],
  [200, {errors: [fault(404)]}, 'Resource not found!'],
  [200, {errors: [fault(409)]}, 'Taken'],
  [200, {errors: [fault(), fault(403)]}, 'An error occurred. Please try again.'],
])('shows inventory errors, but only logs fleet errors (%i %j)', async (status, body, message) => {
  reply = {status, body}
  const logged = jest.spyOn(logService, 'error')

  await expect(ask(inventory)).rejects.toThrow()
  expect(root.store.getState().toast).toMatchObject({
    isVisible: true,
    message: {text: message, type: 'error'},
  })
  expect(logged).toHaveBeenLastCalledWith('error', expect.objectContaining({message}))

  root.store.dispatch(resetAppState())
  logged.mockClear()
  await expect(ask(fleet)).rejects.toThrow()
  expect(root.store.getState().toast.isVisible).toBe(false)
  expect(logged).toHaveBeenCalledTimes(1)
})

it('sends each query to the address of its service, with the access token', async () => {
  reply = {status: 200, body: {data: {anything: 1}}}
  await ask(inventory)
  await ask(fleet)
  expect(requests).toMatchObject([
    {url: 'https://api.test/inventory/graphql', headers: {authorization: 'Bearer token'}},
    {url: 'https://api.test/fleet-graphql/', headers: {authorization: 'Bearer token'}},
  ])
})

it('shows an error and sends nothing if there is no access token', async () => {
  await expect(ask(inventory, () => Promise.reject(new Error('Nobody')))).rejects.toThrow('Nobody')
  expect(requests).toEqual([])
  expect(root.store.getState().toast.message.text).toBe('NE000: An error has occurred. Please try again.')
})

it('retries a persistent query until the service answers, but not after a 403', async () => {
  jest.useFakeTimers()
  reply = {status: 503, body: {}}
  const answer = ask({...inventory, isPersistent: true})
  await jest.advanceTimersByTimeAsync(5000)
  expect(requests.length).toBeGreaterThan(1)
  expect(root.store.getState().toast.isVisible).toBe(false)
  reply = {status: 200, body: {data: {anything: 1}}}
  await jest.advanceTimersByTimeAsync(30_000)
  expect(await answer).toMatchObject({data: {anything: 1}})

  requests.length = 0
  reply = {status: 403, body: {}}
  await Promise.all([
    expect(ask({...inventory, isPersistent: true})).rejects.toThrow(),
    jest.advanceTimersByTimeAsync(30_000),
  ])
  expect(requests).toHaveLength(1)
  expect(root.store.getState().toast.isVisible).toBe(true)
  jest.useRealTimers()
})

it('finds loaded assets and searches in the cache, and clears the cache when the client is closed', async () => {
  const {client, close} = createApolloClient(async () => 'token')
  const search = (selection: string) => gql`
    query Search { assets(query: "digger") { ${selection} } }
  `
  const write = (selection: string, assets: object) =>
    client.writeQuery({query: search(selection), data: {assets}})
  const hit = {__typename: 'AssetResultHit', id: 9}
  write('hits { items { id customName } }', {hits: {items: [{...hit, customName: 'Digger 9000'}]}})
  write('summary { total }', {summary: {total: 1}})

  expect(client.readQuery({query: search('summary { total } hits { items { id } }')})).toEqual({
    assets: {summary: {total: 1}, hits: {items: [hit]}},
  })
  const one = gql`
    query One($id: ID!) {
      asset(id: $id) {
        id
        customName
      }
    }
  `
  expect(client.readQuery({query: one, variables: {id: '9'}})).toEqual({
    asset: {...hit, customName: 'Digger 9000'},
  })
  expect(client.readQuery({query: one, variables: {id: '10'}})).toBeNull()

  close()
  await Promise.resolve()
  expect(client.extract()).toEqual({})
})

/** Opens a connection, and then never sends anything. */
class SilentSocket {
  onopen?: () => void
  onmessage?: (event: {data: string}) => void
  constructor(url: string) {
    sockets.push(url)
    setTimeout(() => this.onopen?.())
  }
  send(text: string) {
    if (text.includes('connection_init')) this.onmessage?.({data: '{"type":"connection_ack"}'})
  }
  close() {}
}

it.each([
  ['is closed with an error', FailingSocket, 10_000],
  ['goes silent', SilentSocket, 60_000],
])('reconnects when the connection for live data %s', async (_, Socket, waitMs) => {
  Object.assign(globalThis, {WebSocket: Socket})
  sockets.length = 0
  jest.useFakeTimers()
  const subscription = gql`
    subscription Live {
      assetLocation {
        lat
      }
    }
  `
  const {client} = createApolloClient(async () => 'token')
  const live = client.subscribe({query: subscription}).subscribe({})
  await jest.advanceTimersByTimeAsync(waitMs)
  live.unsubscribe()
  expect(sockets.length).toBeGreaterThan(1)
  expect(sockets[0]).toBe('wss://api.test/fleet-graphql/')
  jest.useRealTimers()
})
