import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'
import root from '@/store'
import {authSetUser} from '@/store/auth'

import {useAsset, useBatchedAssetsQuery, useUpdateAsset} from './assets'
import {useCompanyBranches} from './branches'
import {useCompanyServiceDocumentation} from './company'
import {addItemToRecentSearches, getRecentSearches} from './recentSearches'
import {useServicedAssets} from './servicedAssets'

const asked: {url: string; body?: any}[] = []
let reply: (url: string, body?: any) => unknown

const fetchMock = async (url: string, {body}: RequestInit) => {
  const question = {url: url.replace('https://api.test', ''), body: body && JSON.parse(body as string)}
  asked.push(question)
  const answer = reply(question.url, question.body)
  const status = answer === undefined ? 500 : 200
  return {ok: status === 200, status, text: async () => JSON.stringify(answer ?? {message: 'Out of order'})}
}

function render<Result, Props>(hook: (props: Props) => Result, initialProps?: Props) {
  const client = new QueryClient({
    defaultOptions: {queries: {retry: false, gcTime: Infinity}, mutations: {gcTime: Infinity}},
  })
  const wrapper = ({children}: PropsWithChildren) => (
    <QueryClientProvider client={client}>
      <Provider store={root.store}>{children}</Provider>
    </QueryClientProvider>
  )
  return renderHook(hook, {wrapper, initialProps})
}

beforeEach(() => {
  asked.length = 0
  global.fetch = fetchMock as typeof fetch
  Object.assign(BuildConfig, {apiUrl: 'https://api.test'})
  root.store.dispatch(authSetUser({user_id: 5, company_id: 9} as AuthUser))
})

it('loads 2,500 assets in three requests, keeps their order and caches each asset', async () => {
  reply = (_, {asset_ids}) => asset_ids.map((asset_id: number) => ({asset_id}))
  const assetIds = Array.from({length: 2500}, (_, index) => 2500 - index)
  const {result} = render(() => ({
    all: useBatchedAssetsQuery({assetIds}),
    one: useAsset({assetId: 17}, {enabled: false}),
  }))
  await waitFor(() => expect(result.current.all.isPending).toBe(false))
  expect(result.current.all.data?.map(({asset_id}) => asset_id)).toEqual(assetIds)
  expect(asked.map(({body}) => body.asset_ids.length)).toEqual([1000, 1000, 500])
  expect(result.current.one.data).toEqual({asset_id: 17})
})

it('returns no assets if one of several requests fails', async () => {
  reply = (_, {asset_ids}) => (asset_ids.includes(1500) ? undefined : [])
  const assetIds = Array.from({length: 2500}, (_, index) => index + 1)
  const {result} = render(() => useBatchedAssetsQuery({assetIds}))
  await waitFor(() => expect(result.current.error).toMatchObject({status: 500}))
  expect(result.current.data).toBeUndefined()
})

it('reloads all queries of an asset after it was changed, but no other assets', async () => {
  reply = () => ({asset_id: 7})
  const {result} = render(() => ({
    card: useAsset({assetId: 7}),
    name: useAsset({assetId: 7, requestType: 'custom_name'}),
    other: useAsset({assetId: 71}),
    nothing: useAsset({assetId: undefined}),
    update: useUpdateAsset(),
  }))
  await waitFor(() => expect(asked).toHaveLength(3))
  await act(() => result.current.update.mutateAsync({assetId: 7, payload: {custom_name: 'Digger'}}))
  await waitFor(() =>
    expect(asked.slice(3).map(({url}) => url)).toEqual(['/assets/7', '/assets/7', '/assets/7']),
  )
})

it('lists the active branches by name', async () => {
  reply = () => [
    {name: 'Tulsa', active: true},
    {name: 'Álamo', active: true},
    {name: 'Closed', active: false},
    {name: 'Boise', active: true},
  ]
  const {result} = render(() => useCompanyBranches())
  await waitFor(() => expect(result.current.data?.map(({name}) => name)).toEqual(['Álamo', 'Boise', 'Tulsa']))
  expect(asked[0].url).toBe('/companies/9/branches')
})

it.each(['# Torque', {documentation_markdown: '# Torque'}])(
  'returns the text of the service documentation from the answer %j',
  async answer => {
    reply = () => answer
    const {result} = render(() => useCompanyServiceDocumentation(9))
    await waitFor(() => expect(result.current.data).toBe('# Torque'))
  },
)

it('searches serviced assets only after a pause in typing, and separately for each branch', async () => {
  jest.useFakeTimers()
  reply = url => [{asset_id: url.includes('branch_id=3') ? 3 : 4}]
  const {result, rerender} = render((branch: number) => useServicedAssets(branch, 9), 3 as number)
  const type = (text: string) => act(() => result.current.setSearchTerm(text))
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

  await wait(1000)
  type('Lift #')
  await wait(500)
  type('Lift #5')
  await wait(500)
  expect(asked).toEqual([])
  await wait(200)
  await wait(1)
  expect(asked.map(({url}) => url)).toEqual([
    '/companies/9/serviced-assets?branch_id=3&page=1&search=Lift%20%235&size=50',
  ])
  expect(result.current.data).toEqual([{asset_id: 3}])

  rerender(4)
  await wait(1)
  await wait(1)
  expect(result.current.data).toEqual([{asset_id: 4}])
  jest.useRealTimers()
})

it('remembers the last five found assets, newest first and without duplicates', async () => {
  for (const asset_id of [1, 2, 3, 4, 5, 2, 6]) {
    await addItemToRecentSearches({newAsset: {asset_id}, recentAssets: await getRecentSearches()})
  }
  expect((await getRecentSearches()).map(({asset_id}) => asset_id)).toEqual([6, 2, 5, 4, 3])
})
