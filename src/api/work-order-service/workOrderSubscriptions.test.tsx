import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {renderHook, waitFor} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'

import {useUpdateWorkOrderSubscriptions} from './useUpdateWorkOrderSubscriptions'
import {useWorkOrderSubscriptions} from './useWorkOrderSubscriptions'
import {WorkOrderQueryProvider} from './WorkOrderQueryProvider'

// Without this, timers of the cache would go on after the test.
const gcTime = Infinity
const queryClient = new QueryClient({defaultOptions: {queries: {retry: false, gcTime}, mutations: {gcTime}}})

const App = ({children}: PropsWithChildren) => (
  <QueryClientProvider client={queryClient}>
    <WorkOrderQueryProvider apiURL="https://api.test" getAuthToken={async () => 'token'}>
      {children}
    </WorkOrderQueryProvider>
  </QueryClientProvider>
)

it('reports if notification settings cannot be loaded or saved, and saves them at the next try', async () => {
  const stored = {WORK_ORDER_USER_ASSIGNMENT: {enabled_channels: ['push' as const]}}
  const fetch = jest.fn(async (_url: string, _init: RequestInit) =>
    Response.json({message: 'Out of order'}, {status: 500}),
  )
  globalThis.fetch = fetch as unknown as typeof globalThis.fetch
  const onLoadError = jest.fn()
  const saved = {onError: jest.fn(), onSuccess: jest.fn()}
  const {result} = renderHook(
    () => ({
      load: useWorkOrderSubscriptions({onError: onLoadError}),
      update: useUpdateWorkOrderSubscriptions({}, saved),
    }),
    {wrapper: App},
  )
  await waitFor(() =>
    expect(onLoadError).toHaveBeenCalledWith(expect.objectContaining({message: 'Out of order'})),
  )
  expect(result.current.load).toMatchObject({data: undefined, isLoading: false})

  result.current.update.mutate(stored)
  await waitFor(() => expect(saved.onError).toHaveBeenCalledTimes(1))

  fetch.mockImplementation(async () => Response.json(stored))
  result.current.update.mutate(stored)
  await waitFor(() => expect(saved.onSuccess).toHaveBeenCalledTimes(1))
  expect(fetch).toHaveBeenLastCalledWith(
    'https://api.test/work-order-subscriptions',
    expect.objectContaining({method: 'PUT', body: JSON.stringify(stored)}),
  )
})
