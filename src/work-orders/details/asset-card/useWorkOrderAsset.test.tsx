import {useFocusEffect} from '@react-navigation/native'
import {QueryClientProvider} from '@tanstack/react-query'
import {act, renderHook, waitFor} from '@testing-library/react-native'
import {useEffect, type PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {queryClient} from '@/api/cache/queryClient'
import {NO_ANSWER, shownToast, startFakeServer} from '@/api/thunks/fakeServer'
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

function answerAccess(status: number) {
  globalThis.fetch = jest.fn(async () => {
    if (status === NO_ANSWER) throw new TypeError('offline')
    return new Response('{"asset_id": 7}', {status})
  })
}

/** Opens the card of a work order. The server answers requests for its asset with this status. */
async function open(status = 200) {
  const server = startFakeServer({
    'get /assets/7': [status, {asset_id: 7}],
    'get /assets/7/status': [status, {asset_id: 7}],
    'get /assets/7/services/minimal': [200, []],
  })
  const {result} = renderHook(() => useWorkOrderAsset(7), {wrapper: App})
  expect(result.current.allowNavigationToAsset).toBe(false)
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  return {card: () => result.current, ...server}
}

it.each([
  [200, true],
  [500, true], // says nothing about the user's rights
  [404, true],
  [NO_ANSWER, true],
  [401, false],
  [403, false],
])('after an access check with status %i, the asset can be opened: %s', async (status, isAllowed) => {
  answerAccess(status)
  const {card, requests} = await open()
  expect(card()).toMatchObject({allowNavigationToAsset: isAllowed, isBarred: !isAllowed, hasFailed: false})
  expect(requests).toEqual(isAllowed ? LOADS : [])
})

it('reloads the asset and checks the access again when the screen is shown again', async () => {
  answerAccess(200)
  const {card, requests} = await open()
  act(comeIntoView)
  await waitFor(() => expect(requests).toEqual([...LOADS, ...LOADS]))

  answerAccess(403)
  act(comeIntoView)
  await waitFor(() => expect(card().isBarred).toBe(true))
  expect(requests).toHaveLength(2 * LOADS.length)
})

it.each([
  [403, {isBarred: true, hasFailed: false}],
  [500, {isBarred: false, hasFailed: true}],
  [NO_ANSWER, {isBarred: false, hasFailed: true}],
])(
  'shows on the card, without a toast, that the asset could not be loaded (%i), and can retry',
  async (status, told) => {
    answerAccess(NO_ANSWER)
    const {card, answers} = await open(status)
    expect(card()).toMatchObject({...told, allowNavigationToAsset: !told.isBarred})
    expect(shownToast()).toBeUndefined()

    answerAccess(200)
    for (const request of LOADS.slice(1)) answers[request] = [200, {asset_id: 7}]
    act(() => void card().reload())
    const loaded = {isBarred: false, hasFailed: false, allowNavigationToAsset: true}
    await waitFor(() => expect(card()).toMatchObject(loaded))
  },
)
