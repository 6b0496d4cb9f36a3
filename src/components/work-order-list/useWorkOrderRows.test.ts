import {QueryClient} from '@tanstack/react-query'

import {mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'

import {LIST, showInLists} from './useWorkOrderRows'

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
