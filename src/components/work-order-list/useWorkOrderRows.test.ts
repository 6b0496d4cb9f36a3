import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {createElement, type PropsWithChildren} from 'react'

import {mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'

import {LIST, showInLists, useWorkOrderRows} from './useWorkOrderRows'

it('updates one row, and keeps the error of the last failed refresh', async () => {
  const cache = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
  const queryKey = [LIST.ofBranches, 5]
  const rows = [workOrder, {...workOrder, id: 2}]
  cache.setQueryData(queryKey, rows, {updatedAt: 1000})
  await cache.fetchQuery({queryKey, queryFn: () => Promise.reject(new Error('offline'))}).catch(() => {})

  showInLists(cache, {...workOrder, id: 2, description: 'Sealed'})
  expect(cache.getQueryState(queryKey)).toMatchObject({
    data: [workOrder, {id: 2, description: 'Sealed'}],
    dataUpdatedAt: 1000,
    status: 'error',
  })
})

it('keeps the rows that have not changed when a refresh brings a new one', async () => {
  const client = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
  const wrapper = ({children}: PropsWithChildren) => createElement(QueryClientProvider, {client}, children)
  let ids = [2, 1]
  const load = async () => ids.map(id => ({...workOrder, id, tags: []}))
  const {result} = renderHook(() => useWorkOrderRows([LIST.ofBranches, 6], load), {wrapper})
  const rows = () => result.current.workOrders
  await waitFor(() => expect(rows()).toHaveLength(2))

  const before = rows()
  ids = [3, 2, 1]
  await act(() => result.current.reload())
  await waitFor(() => expect(rows()).toHaveLength(3))
  expect(rows()[1]).toBe(before[0])
  expect(rows()[2]).toBe(before[1])
})
