import {ApolloClient, ApolloLink, InMemoryCache, Observable} from '@apollo/client'
import {ApolloProvider} from '@apollo/client/react'
import {act, renderHook} from '@testing-library/react-native'

import {exampleHit} from '@/assets/fleet/examples'
import {AssetSearchProvider} from '@/assets/fleet/searchState'

import {useAssetPages} from './useAssetPages'

Object.assign(globalThis, {navigator: {userAgent: ''}}) // Jest has no navigator, but the Apollo client reads it.

const FIRST = ['1', '2', '3']

function open(total: number) {
  /** Answers the requests that are still waiting. The key is the position at which the page begins. */
  const waiting: Record<number, (ids?: string[]) => Promise<void>> = {}
  const link = new ApolloLink(
    ({variables: {page}}) =>
      new Observable(observer => {
        waiting[page.from] = ids =>
          act(async () => {
            if (!ids) return observer.error(new Error('Out of order'))
            const hits = {
              items: ids.map(id => exampleHit(id)),
              page: {...page, total, totalPages: 2, pageNumber: 2},
              sortedBy: null,
            }
            observer.next({data: {assets: {hits}}})
            observer.complete()
          })
      }),
  )
  const client = new ApolloClient({link, cache: new InMemoryCache()})
  const {result, rerender} = renderHook(([ids, count]: [string[], number]) => useAssetPages(ids, count), {
    initialProps: [FIRST, total],
    wrapper: ({children}) => (
      <ApolloProvider client={client}>
        <AssetSearchProvider initial={{}}>{children}</AssetSearchProvider>
      </ApolloProvider>
    ),
  })
  const list = () =>
    result.current.entries.map(entry =>
      'assetId' in entry ? entry.assetId : 'isLoading' in entry ? '…' : 'failed',
    )
  return {
    waiting,
    list,
    /** Hands over a first page that was loaded again. */
    receive: (ids: string[], count = total) => rerender([ids, count]),
    renew: () => act(async () => result.current.renew()),
    loadMore: () => act(async () => result.current.loadMore()),
    forget: () => act(async () => result.current.forget()),
    async tryAgain() {
      const failed = result.current.entries.find(entry => 'tryAgain' in entry)!
      await act(async () => failed.tryAgain())
    },
  }
}

it('keeps pages in order if the answers arrive out of order, and requests none beyond the end', async () => {
  const {waiting, list, loadMore, tryAgain} = open(14)
  await loadMore()
  await loadMore()
  await loadMore()
  expect(Object.keys(waiting)).toEqual(['3', '13'])
  expect(list()).toEqual([...FIRST, ...Array(11).fill('…')])
  await waiting[13](['14'])
  await waiting[3]()
  expect(list()).toEqual([...FIRST, 'failed', '14'])
  await tryAgain()
  // Asset 3 was on the first page. It has moved down to this page in the meantime.
  await waiting[3](['3', '4', '5'])
  expect(list()).toEqual([...FIRST, '4', '5', '14'])
})

it('ignores a late answer for a page that was requested before a refresh', async () => {
  const {waiting, list, loadMore, forget, receive} = open(20)
  await loadMore()
  await forget()
  receive(['9', '1', '2'])
  await waiting[3](['4', '5'])
  expect(list()).toEqual(['9', '1', '2'])
})

it('keeps showing the loaded pages during a reload, even if it fails, and then updates them', async () => {
  const {waiting, list, loadMore, receive, renew} = open(5)
  await loadMore()
  await waiting[3](['4', '5'])
  receive(['0', '1', '2'], 6)
  await renew()
  expect(list()).toEqual(['0', '1', '2', '4', '5'])
  await waiting[3]()
  expect(list()).toEqual(['0', '1', '2', '4', '5'])
  await renew()
  await waiting[3](['3', '4', '5'])
  expect(list()).toEqual(['0', '1', '2', '3', '4', '5'])

  receive(['0', '1'], 2)
  await renew()
  expect(list()).toEqual(['0', '1'])
})
