import {ApolloProvider} from '@apollo/client/react'
import {act, renderHook, waitFor} from '@testing-library/react-native'

import {createApolloClient} from '@/api/graphql/createApolloClient'
import {settle} from '@/api/thunks/fakeServer'

import {exampleHit} from './examples'
import {useMapAsset, useMapData, useMapFacetData, useMapPagedAssetQuery} from './searches'
import {AssetSearchProvider} from './searchState'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {apiUrl: 'https://api.test'}}))
Object.assign(globalThis, {WebSocket: class {}, navigator: {userAgent: ''}})

const hit = (id: string) => exampleHit(id, {customName: `EX-${id}`})
const summary = {__typename: 'Summary', total: 23, appliedFilters: []}
const page = {__typename: 'Page', total: 23, totalPages: 3, pageNumber: 1, from: 0, size: 10}
const search = {__typename: 'AssetSearch', summary}
const hits = (...ids: string[]) => ({__typename: 'Hits', items: ids.map(hit), page, sortedBy: null})
const places = (mapData: string) => ({
  assets: {
    ...search,
    facet: {__typename: 'MapDataFacet', display: '', label: '', type: '', identifier: 'MAP_DATA', mapData},
  },
})

type Asked = {operationName: string; variables: Record<string, unknown>}
let asked: Asked[]
let answers: Record<string, object>
let network: Promise<unknown> | undefined
beforeEach(() => {
  asked = []
  network = undefined
  answers = {
    FetchMapAssets: {assets: {...search, hits: hits('7', '8')}},
    FetchPagedAssets: {assets: {__typename: 'AssetSearch', hits: hits('9')}},
    FetchHoverCardAsset: {asset: hit('10')},
    FetchMapAssetsFacet: places('7,1,0,-97,35'),
  }
  globalThis.fetch = (async (url: string, {body}: {body: string}) => {
    expect(url).toBe('https://api.test/fleet-graphql/')
    const {operationName, variables} = JSON.parse(body)
    asked.push({operationName, variables})
    await (network ?? settle())
    return Response.json({data: answers[operationName]})
  }) as unknown as typeof fetch
})

function open<Result>(useIt: () => Result) {
  const {client} = createApolloClient(async () => 'token')
  const initial = {filters: [{identifier: 'BRANCHES', value: '1'}]}
  return renderHook(useIt, {
    wrapper: ({children}) => (
      <ApolloProvider client={client}>
        <AssetSearchProvider initial={initial}>{children}</AssetSearchProvider>
      </ApolloProvider>
    ),
  }).result
}

it('finds assets of earlier searches in the cache', async () => {
  const result = open(() => ({
    data: useMapData({fetchPolicy: 'network-only'}),
    pages: useMapPagedAssetQuery(),
    found: useMapAsset({variables: {id: 7}, fetchPolicy: 'cache-only'}),
    further: useMapAsset({variables: {id: 9}, fetchPolicy: 'cache-only'}),
    unknown: useMapAsset({variables: {id: 10}, fetchPolicy: 'cache-only'}),
  }))
  const names = () =>
    [result.current.found, result.current.further, result.current.unknown].map(
      ({data}) => data?.asset?.customName,
    )
  await waitFor(() => expect(names()).toEqual(['EX-7', undefined, undefined]))
  expect(asked).toEqual([
    {
      operationName: 'FetchMapAssets',
      variables: {query: '', filters: [{identifier: 'BRANCHES', value: '1'}], page: {from: 0, size: 10}},
    },
  ])

  await act(() => result.current.pages.fetchMore({variables: {page: {from: 10, size: 10}}}))
  await waitFor(() => expect(names()).toEqual(['EX-7', 'EX-9', undefined]))
  expect(asked).toHaveLength(2)
})

it('requests an asset only once if several components show it', async () => {
  const result = open(() => [useMapAsset({variables: {id: 10}}), useMapAsset({variables: {id: '10'}})])
  await waitFor(() => expect(result.current[1].data?.asset?.customName).toBe('EX-10'))
  expect(result.current[0].data).toEqual(result.current[1].data)
  expect(asked).toHaveLength(1)
})

it('calls onCompleted for each loaded answer, and onError for a failure', async () => {
  const onCompleted = jest.fn()
  const onError = jest.fn()
  const result = open(() =>
    useMapFacetData({facet: 'MAP_DATA', fetchPolicy: 'no-cache', onCompleted, onError}),
  )
  await waitFor(() => expect(onCompleted).toHaveBeenCalledTimes(1))
  expect(onCompleted).toHaveBeenLastCalledWith(places('7,1,0,-97,35'))
  // The answer has to wait: on a busy machine, it could arrive before `loading` has become true.
  let reply = () => {}
  network = new Promise<void>(resolve => (reply = resolve))
  void result.current.refetch()
  await waitFor(() => expect(result.current.loading).toBe(true))
  reply()
  await waitFor(() => expect(onCompleted).toHaveBeenCalledTimes(2))
  answers = {}
  result.current.refetch().catch(() => {})
  await waitFor(() => expect(onError).toHaveBeenCalledTimes(1))
  expect(onCompleted).toHaveBeenCalledTimes(2)
})
