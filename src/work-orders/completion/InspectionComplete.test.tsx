import {NavigationContainer} from '@react-navigation/native'
import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Text} from 'react-native'
import {Provider} from 'react-redux'

import {shownToast, startFakeServer} from '@/api/thunks/fakeServer'
import type {WorkOrder} from '@/api-types/workOrders'
import {createStack} from '@/components/createStack'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {setWorkOrder} from '@/store/workOrders'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import {InspectionComplete, type InspectionCompleteParams} from './InspectionComplete'

jest.mock('@/platform/logError')

const {dispatch} = root.store
const failed = (id: number, display_name: string) => ({
  id,
  display_name,
  task_type_id: 2,
  required: true,
  work_order_state_item_type_id: 2,
  photos: [],
})
const inspection = {
  id: 84,
  asset_id: 7,
  work_order_status_id: 1,
  notes: [{id: 5}],
  work_order_task_list_items: [{items: [failed(1, 'Brakes')]}],
} as unknown as WorkOrder
const closed = {...inspection, work_order_status_id: 3}
const brakes = {id: 1, description: 'Brakes', severity_level_id: 1}

type Answers = Parameters<typeof startFakeServer>[0]
const GET = 'get /work-orders/84'
const PATCH = 'patch /work-orders/84'

type Routes = {Details: undefined; InspectionComplete: InspectionCompleteParams}
const Stack = createStack<Routes>()

/** Opens the completion from the details, while the user's time runs on the inspection. */
function open(answers: Answers = {}) {
  answers[GET] ??= [200, inspection]
  const server = startFakeServer(answers)
  const clockEvents: object[] = []
  globalThis.fetch = jest.fn(async (url: string, {body}: RequestInit) => {
    if (url.endsWith('/events')) clockEvents.push(JSON.parse(String(body)))
    if (url.includes('/work-orders?')) return Response.json([{work_order_id: 70}]) // the open work orders of the asset
    return Response.json(url.endsWith('/status') ? {time_tracking_state: 'ON'} : [{work_order_id: 84}])
  }) as never
  dispatch(setWorkOrder({entities: {}, result: 84}, inspection))
  jest.spyOn(dialogs, 'ask').mockResolvedValue(1)

  const params = {workOrderId: 84, failedItems: [brakes]}
  const routes = [{name: 'Details'}, {name: 'InspectionComplete', params}]
  render(
    <QueryClientProvider client={new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})}>
      <Provider store={root.store}>
        <ThemeManager>
          <NavigationContainer initialState={{index: 1, routes}}>
            <Stack.Navigator>
              <Stack.Screen name="Details">{() => <Text>The details</Text>}</Stack.Screen>
              <Stack.Screen name="InspectionComplete">
                {() => <InspectionComplete currentLocation={{latitude: 36, longitude: -95}} />}
              </Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        </ThemeManager>
      </Provider>
    </QueryClientProvider>,
  )
  return {...server, clockEvents}
}

const press = async (name: string) => {
  const button = await screen.findByRole('button', {name}) // a closing dialog may still cover it
  await act(async () => fireEvent.press(button))
}

it('edits and removes the right one of two failed items with the same description', async () => {
  const {bodies} = open()
  await press('+ Add failed item')
  fireEvent.changeText(await screen.findByPlaceholderText('Describe inspection failure'), 'Brakes')
  await press('Add Failed Inspection Item')
  await press('Edit failed items')
  const [ofTask, added] = await screen.findAllByRole('button', {name: 'Remove Brakes'})
  expect(ofTask).toBeDisabled()
  fireEvent.press(screen.getAllByRole('radio', {name: 'Hard down'})[0])
  fireEvent.press(added)
  await press('Update items')
  await press('Complete Inspection')
  const failing_items = [{severity_level_id: 2, notes: ['Brakes\n']}]
  expect(bodies.filter(Boolean)[0]).toMatchObject({closing_args: {failing_items}})
})

it('keeps the entries and the running time if completing fails, and completes on retry', async () => {
  const answers: Answers = {[PATCH]: [500]}
  const {clockEvents} = open(answers)
  const hours = screen.getAllByTestId('text-input-clearable')[0]
  fireEvent.changeText(hours, '120.5')
  await press('Complete Inspection')
  expect(shownToast()).toMatch(/^error/)
  expect(hours.props.value).toBe('120.5')
  expect(clockEvents).toEqual([])

  answers[PATCH] = [200, {...inspection, work_order_status_id: 3}]
  await press('Complete Inspection')
  expect(screen.getByText('The details')).toBeTruthy()
  expect(screen.queryByTestId('text-input-clearable')).toBeNull()
  expect(clockEvents).toMatchObject([{work_order_id: null, latitude: 36, longitude: -95}])
  expect(shownToast()).toBe('success: Inspection 84 was successfully completed')
})

it('shows an error if a colleague completed the inspection after a failed try', async () => {
  const answers: Answers = {[PATCH]: [500]}
  open(answers)
  fireEvent.changeText(screen.getAllByTestId('text-input-clearable')[0], '120.5')
  await press('Complete Inspection')
  answers[GET] = [200, {...closed, hours_at_service: 90}]
  await press('Complete Inspection')
  expect(shownToast()).toBe(
    'error: INSP-84 has been completed in the meantime. What you entered here was not saved.',
  )
})

it.each([
  ["can't be stopped", 'events', 'error: INSP-84 is complete, but your time on it is still running.'],
  ["can't be read", 'status', 'error: INSP-84 is complete, but your time on it may still be running.'],
])('warns that time may still run on the completed inspection if the clock %s', async (_, path, message) => {
  open({[PATCH]: [200, closed]})
  const answer = jest.mocked(fetch).getMockImplementation()!
  jest
    .mocked(fetch)
    .mockImplementation(async (url, init) =>
      String(url).endsWith(path) ? new Response('{}', {status: 503}) : answer(url, init),
    )
  await press('Complete Inspection')
  expect(screen.getByText('The details')).toBeTruthy()
  expect(shownToast()).toBe(message)
})

it('asks before it discards entries on "Back"', async () => {
  open()
  const hours = screen.getAllByTestId('text-input-clearable')[0]
  fireEvent.changeText(hours, '120.5')
  jest.mocked(dialogs.ask).mockResolvedValue(0)
  await press('Back')
  expect(hours.props.value).toBe('120.5')

  jest.mocked(dialogs.ask).mockResolvedValue(1)
  await press('Back')
  expect(screen.queryByTestId('text-input-clearable')).toBeNull()
})

const {work_order_task_list_items: _, ...withoutTasks} = inspection

it.each<[string, unknown, string]>([
  ['a colleague has completed it', closed, 'INSP-84 has been completed in the meantime.'],
  ['its only note was deleted', {...inspection, notes: []}, 'You must have at least one note!'],
  ['it was moved to another asset', {...inspection, asset_id: 8}, 'INSP-84 has been given another machine.'],
  ['its failed tasks have changed', withoutTasks, 'The failed tasks of INSP-84 have changed.'],
])('does not complete the inspection and keeps the entries if %s', async (_, current, message) => {
  const {requests} = open({[GET]: [200, current]})
  const hours = screen.getAllByTestId('text-input-clearable')[0]
  fireEvent.changeText(hours, '120.5')
  await press('Complete Inspection')
  expect(shownToast()).toContain(message)
  expect(hours.props.value).toBe('120.5')
  expect(requests).not.toContain(PATCH)
})

it('does not tie failed items to a work order that a colleague has completed', async () => {
  const {bodies} = open({
    [PATCH]: [200, closed],
    'get /work-orders/70': [200, {...closed, id: 70}],
  })
  fireEvent.press(await screen.findByRole('radio', {name: 'Tie to WO-70'}))
  const answer = jest.mocked(fetch).getMockImplementation()!
  jest
    .mocked(fetch)
    .mockImplementation(async (url, init) =>
      String(url).includes('/work-orders?') ? Response.json([]) : answer(url, init),
    )
  await press('Complete Inspection')
  expect(shownToast()).toContain('WO-70 is not open any more.')
  await waitFor(() => expect(screen.queryByText('WO-70')).toBeNull())
  await press('Complete Inspection')
  const closings = bodies.filter(Boolean) as {closing_args: object}[]
  expect(closings.map(({closing_args}) => Object.keys(closing_args))).toEqual([['failing_items']])
})
