import {NavigationContainer} from '@react-navigation/native'
import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {Kernel} from '@/api/request/Kernel'
import type {ApiResponse} from '@/api/request/send'
import {mockOpenUserAssignment, mockWorkOrderWithAsset} from '@/api-types/examples'
import root, {resetAppState} from '@/store'
import {authSetUser, authSetUserId} from '@/store/auth'
import {ModalLayer} from '@/ui-kit/modals/ModalLayer'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import {WorkOrdersStack} from './WorkOrdersStack'

jest.mock('@/platform/logError')

/** Requests that wait until the test answers them. */
let waiting: {url: string; answer: (status: number, content?: unknown) => void}[]
let client: QueryClient

beforeEach(() => {
  jest.useFakeTimers() // the animation of the placeholders never ends
  waiting = []
  client = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
  Kernel.setOverrideUrlRoot('')
  Kernel.setClient({
    request: ({url}) =>
      new Promise<ApiResponse>(resolve => {
        waiting.push({
          url,
          answer: (status, content) => resolve({status, ok: status < 300, content, headers: {}}),
        })
      }),
  })
  global.fetch = () => new Promise(() => {})
  root.store.dispatch(resetAppState())
  root.store.dispatch(authSetUserId(5))
})

afterEach(() => jest.useRealTimers())

const openScreen = () =>
  render(
    <Provider store={root.store}>
      <QueryClientProvider client={client}>
        <ThemeManager>
          <NavigationContainer>
            <ModalLayer>
              <WorkOrdersStack />
            </ModalLayer>
          </NavigationContainer>
        </ThemeManager>
      </QueryClientProvider>
    </Provider>,
  )

const OPEN = 'work_order_status_id=1'
const CLOSED = 'work_order_status_id=3'

/** Answers the oldest request for the user's own work orders in this state. */
const answer = (status: string, ...[code, content]: Parameters<(typeof waiting)[0]['answer']>) =>
  act(async () => {
    const index = waiting.findIndex(({url}) => url.includes('user-assignments') && url.endsWith(status))
    waiting.splice(index, 1)[0].answer(code, content)
    await jest.advanceTimersByTimeAsync(20)
  })

const assignments = (id: number, statusId: 1 | 3) => {
  const status = {id: statusId, work_order_status_id: statusId, name: statusId === 1 ? 'Open' : 'Closed'}
  return [{...mockOpenUserAssignment, id, work_order: {...mockWorkOrderWithAsset, id, status}}]
}

const shownRows = () => screen.queryAllByText(/^WO-/).map(title => title.props.children)

it('shows the work orders of the selected filter even if answers arrive out of order', async () => {
  openScreen()
  fireEvent.press(screen.getByText('Closed'))
  await answer(OPEN, 200, assignments(1, 1))
  expect(shownRows()).toEqual([])

  await answer(CLOSED, 200, assignments(3, 3))
  expect(shownRows()).toEqual(['WO-3'])

  // Rows that were shown before appear at once, while they are loaded again.
  fireEvent.press(screen.getByText('Open'))
  expect(shownRows()).toEqual(['WO-1'])
  fireEvent.press(screen.getByText('Closed'))
  await answer(OPEN, 200, assignments(2, 1))
  expect(shownRows()).toEqual(['WO-3'])
})

it('shows an error if the first load fails, and hides it on retry', async () => {
  openScreen()
  expect(screen.getByLabelText('Loading')).toBeTruthy()
  await answer(OPEN, 500)
  expect(screen.queryByLabelText('Loading')).toBeNull()

  expect(screen.getByText('The work orders could not be loaded.')).toBeTruthy()
  const isErrorShown = () => root.store.getState().toast.isVisible
  expect(isErrorShown()).toBe(true)
  fireEvent.press(screen.getByText('Try again'))
  expect(isErrorShown()).toBe(false)
  await answer(OPEN, 200, assignments(1, 1))
  expect(shownRows()).toEqual(['WO-1'])

  fireEvent.press(screen.getByText('Closed'))
  await answer(CLOSED, 500)
  expect(isErrorShown()).toBe(true)
  fireEvent.press(screen.getByText('Open'))
  expect(isErrorShown()).toBe(false)
})

it('shows cached work orders on reopening, and reloads them once', async () => {
  const {unmount} = openScreen()
  await answer(OPEN, 200, assignments(1, 1))
  unmount()
  waiting = []

  openScreen()
  await act(() => jest.advanceTimersByTimeAsync(20))
  expect(shownRows()).toEqual(['WO-1'])
  expect(waiting.filter(({url}) => url.endsWith(OPEN))).toHaveLength(1)
})

it('hides "There are no available Work Orders" while an empty list is reloaded', async () => {
  openScreen()
  await answer(OPEN, 200, [])
  expect(screen.getByText('There are no available Work Orders')).toBeTruthy()

  fireEvent.press(screen.getByText('Closed'))
  fireEvent.press(screen.getByText('Open'))
  expect(screen.queryByText('There are no available Work Orders')).toBeNull()
  await answer(OPEN, 200, assignments(1, 1))
  expect(shownRows()).toEqual(['WO-1'])
})

it('keeps showing the work orders while the branches of the user are loading', async () => {
  root.store.dispatch(authSetUser({user_id: 5} as never))
  openScreen()
  await answer(OPEN, 200, assignments(1, 1))
  expect(shownRows()).toEqual(['WO-1'])
  expect(screen.queryByLabelText('Loading')).toBeNull()
})
