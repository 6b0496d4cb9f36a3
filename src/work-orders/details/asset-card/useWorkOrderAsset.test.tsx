import {useFocusEffect} from '@react-navigation/native'
import {QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {useEffect, type PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {queryClient} from '@/api/queryClient'
import {startFakeServer} from '@/api/thunks/fakeServer'
import root from '@/store'

import {useWorkOrderAsset} from './useWorkOrderAsset'

jest.mock('@/platform/logError')

jest.mock('@react-navigation/native', () => ({useFocusEffect: jest.fn()}))

let comeIntoView: () => void
jest.mocked(useFocusEffect).mockImplementation(effect => {
  useEffect(() => {
    comeIntoView = effect
    effect()
  }, [effect])
})

afterEach(() => queryClient.clear())

const App = ({children}: PropsWithChildren) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={root.store}>{children}</Provider>
  </QueryClientProvider>
)

const LOADS = ['get /assets/7/services/minimal', 'get /assets/7/status', 'get /assets/7']

const answerAccess = (status: number) =>
  (globalThis.fetch = jest.fn(async () => new Response('{"asset_id": 7}', {status})))

it.each([
  [200, true],
  [500, true], // says nothing of the user's rights
  [404, true],
  [401, false],
  [403, false],
])('status %i of the access check: can the asset be opened? %s', async (status, isAllowed) => {
  const {requests} = startFakeServer({})
  answerAccess(status)
  const {result} = renderHook(() => useWorkOrderAsset(7), {wrapper: App})
  expect(result.current.allowNavigationToAsset).toBe(false)
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  expect(result.current).toMatchObject({allowNavigationToAsset: isAllowed, isBarred: !isAllowed})
  expect(requests).toEqual(isAllowed ? LOADS : [])
})

it('asks again when the screen comes back into view', async () => {
  const {requests} = startFakeServer({})
  answerAccess(200)
  const {result} = renderHook(() => useWorkOrderAsset(7), {wrapper: App})
  await waitFor(() => expect(result.current.isLoading).toBe(false))

  answerAccess(403)
  act(comeIntoView)
  await waitFor(() => expect(result.current.isBarred).toBe(true))
  expect(requests).toEqual(LOADS)
})
