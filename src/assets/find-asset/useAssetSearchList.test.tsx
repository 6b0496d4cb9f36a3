import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'
import root from '@/store'
import {authSetUser} from '@/store/auth'

import {useAssetSearchList} from './useAssetSearchList'

type Question = {value: string; field: string; page: number; signal?: AbortSignal}

/** The ids of the assets that a search by each field finds, page by page. A request for a missing page fails. */
let pages: Record<string, number[][] | undefined>
let asked: Question[]
let isSlow: (question: Question) => boolean

async function answer(url: string, {signal}: RequestInit) {
  const query = new URL(url).searchParams
  const question = {
    value: query.get('value')!,
    field: query.get('field')!,
    page: Number(query.get('page')),
    signal: signal ?? undefined,
  }
  asked.push(question)
  if (isSlow(question)) await new Promise((_, reject) => signal!.addEventListener('abort', reject))

  const all = pages[question.field] ?? [[]]
  const found = all[question.page - 1]
  if (!found) return Response.json({message: 'Out of order'}, {status: 400})
  return Response.json({
    data: found.map(asset_id => ({asset_id, custom_name: question.field})),
    metadata: {page: question.page, size: 100, total_count: 100 * (all.length - 1) + all.at(-1)!.length},
  })
}

function search(query: string) {
  const client = new QueryClient({defaultOptions: {queries: {retry: false, gcTime: Infinity}}})
  const {result, rerender} = renderHook(useAssetSearchList, {
    initialProps: query,
    wrapper: ({children}) => (
      <QueryClientProvider client={client}>
        <Provider store={root.store}>{children}</Provider>
      </QueryClientProvider>
    ),
  })
  const found = () => result.current.assetList.map(({asset_id}) => asset_id)
  return {result, rerender, found}
}

beforeEach(() => {
  asked = []
  isSlow = () => false
  globalThis.fetch = answer as typeof fetch
  Object.assign(BuildConfig, {apiUrl: 'https://api.test'})
  root.store.dispatch(authSetUser({user_id: 5, company_id: 9} as AuthUser))
})

it('lists each asset once, and loads further pages only for searches that have more', async () => {
  pages = {
    custom_name: [
      [1, 2],
      [6, 3],
    ],
    equipment_make: [[4]],
    serial_number: [[2, 3], [7]],
  }
  const {result, found} = search('Lift')
  await waitFor(() => expect(found()).toEqual([1, 2, 4, 3]))
  expect(result.current.assetList[1].custom_name).toBe('serial_number')
  expect(asked).toHaveLength(7)

  act(() => result.current.onScrollEnd())
  await waitFor(() => expect(found()).toEqual([1, 2, 4, 3, 6, 7]))
  act(() => result.current.onScrollEnd())
  expect(asked.slice(7).map(({field, page}) => [field, page])).toEqual([
    ['custom_name', 2],
    ['serial_number', 2],
  ])
})

it('shows an error for a failed search only if the others find nothing, and retries only that search', async () => {
  pages = {custom_name: [], vin: [[8]]}
  const {result, rerender, found} = search('Lift')
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  expect([found(), result.current.hasFailed]).toEqual([[8], false])

  pages = {custom_name: []}
  rerender('Loader')
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  expect([found(), result.current.hasFailed]).toEqual([[], true])

  pages = {custom_name: [[9]]}
  act(() => result.current.tryAgain())
  await waitFor(() => expect(found()).toEqual([9]))
  expect(result.current.hasFailed).toBe(false)
  expect(asked).toHaveLength(7 + 7 + 1)
})

it('keeps the results if the next page fails to load, and can retry it', async () => {
  const further = [undefined as unknown as number[], [3]]
  pages = {custom_name: [[1], ...further]}
  const {result, found} = search('Lift')
  await waitFor(() => expect(found()).toEqual([1]))
  act(() => result.current.onScrollEnd())
  await waitFor(() => expect(result.current.hasFailed).toBe(true))
  expect(found()).toEqual([1])

  pages = {custom_name: [[1], [2], [3]]}
  act(() => result.current.tryAgain())
  await waitFor(() => expect(found()).toEqual([1, 2]))
  expect(result.current.hasFailed).toBe(false)
})

it('aborts the requests of the old search when the search text changes', async () => {
  isSlow = ({value}) => value === 'li'
  pages = {custom_name: [[1]]}
  const {rerender, found} = search('Li')
  await waitFor(() => expect(asked).toHaveLength(7))
  rerender('Lift')
  await waitFor(() => expect(found()).toEqual([1]))
  expect(asked.map(({signal}) => signal?.aborted)).toEqual([...Array(7).fill(true), ...Array(7).fill(false)])
})
