import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {startFakeServer} from '@/api/thunks/fakeServer'
import type {Rental} from '@/api-types/rentals'
import root from '@/store'

import {useRentalDates} from './RentalDates'

jest.mock('@/platform/logError')

const PATCH = 'patch /velloqs/4'
const endingOn = (day: number) =>
  ({rental_id: 4, start_date: '2027-01-04T12:00:00Z', end_date: `2027-01-0${day}T12:00:00.000Z`}) as Rental

/** Opens a rental that ends on the 5th. Meanwhile the server has `stored`. */
function open(stored: Rental) {
  const {requests} = startFakeServer({'get /rentals/4': [200, stored], [PATCH]: [200, endingOn(7)]})
  const client = new QueryClient({defaultOptions: {mutations: {gcTime: Infinity}}})
  const wrapper = ({children}: PropsWithChildren) => (
    <Provider store={root.store}>
      <QueryClientProvider client={client}>{children}</QueryClientProvider>
    </Provider>
  )
  const {result, rerender} = renderHook(useRentalDates, {wrapper, initialProps: endingOn(5)})
  const save = () => act(async () => result.current.save({end_date: endingOn(7).end_date!}))
  return {result, save, requests, showStored: () => rerender(stored)}
}

it('shows the new end date of a colleague before replacing it, even if it arrived during editing', async () => {
  const {result, save, requests, showStored} = open(endingOn(6))
  act(() => result.current.noteSeen())
  showStored()
  await save()
  await waitFor(() => expect(result.current.failure).toMatch(/^Somebody has changed this.*\nEnd Date: /))
  expect(requests).not.toContain(PATCH)
  await save()
  await waitFor(() => expect(requests).toContain(PATCH))
})

it('reports no conflict if the server only writes the same end date in another format', async () => {
  const {save, requests} = open({...endingOn(5), end_date: '2027-01-05T12:00:00+00:00'})
  await save()
  await waitFor(() => expect(requests).toContain(PATCH))
})
