import {NavigationContainer} from '@react-navigation/native'
import {createNativeStackNavigator} from '@react-navigation/native-stack'
import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'
import {Provider} from 'react-redux'

import type {WorkOrder} from '@/api-types/workOrders'
import {shownToast, startFakeServer} from '@/api/thunks/fakeServer'
import {dialogs} from '@/platform/dialogs'
import root from '@/store'
import {setActiveTimeTrackingEntry} from '@/store/timeTracking'
import {setWorkOrder} from '@/store/workOrders'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import {InspectionComplete, type InspectionCompleteParams} from './InspectionComplete'

jest.mock('@/platform/logError')

const {dispatch, getState} = root.store
const inspection = {id: 84, asset_id: 7, work_order_status_id: 1} as WorkOrder
const brakes = {id: 1, description: 'Brakes', severity_level_id: 1}

type Routes = {Details: undefined; InspectionComplete: InspectionCompleteParams}
const Stack = createNativeStackNavigator<Routes>()

/** The completion as the details open it, while the user's time runs on the inspection. */
function open(answers: Parameters<typeof startFakeServer>[0] = {}) {
  const server = startFakeServer(answers)
  const clockEvents: object[] = []
  globalThis.fetch = jest.fn(async (url: string, {body}: RequestInit) => {
    if (url.endsWith('/events')) clockEvents.push(JSON.parse(String(body)))
    return new Response('[]')
  }) as never
  dispatch(setWorkOrder({entities: {}, result: 84}, inspection))
  dispatch(setActiveTimeTrackingEntry({work_order_id: 84}))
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
  const button = await screen.findByRole('button', {name}) // a dialog above it may still be leaving
  await act(async () => fireEvent.press(button))
}

it('tells apart two failed items of the same wording', async () => {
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
  expect(bodies[0]).toMatchObject({closing_args: {failing_items}})
})

it('keeps what was entered and leaves the clock alone when the server refuses, and closes at the next try', async () => {
  const answers: Record<string, [number, unknown?]> = {'patch /work-orders/84': [500]}
  const {clockEvents} = open(answers)
  const hours = screen.getAllByTestId('text-input-clearable')[0]
  fireEvent.changeText(hours, '120.5')
  await press('Complete Inspection')
  expect(shownToast()).toMatch(/^error/)
  expect(hours.props.value).toBe('120.5')
  expect(clockEvents).toEqual([])

  answers['patch /work-orders/84'] = [200, {...inspection, work_order_status_id: 3}]
  await press('Complete Inspection')
  expect(screen.getByText('The details')).toBeTruthy()
  expect(screen.queryByTestId('text-input-clearable')).toBeNull()
  expect(clockEvents).toMatchObject([{work_order_id: null, latitude: 36, longitude: -95}])
  expect(getState().workOrders.byId[84]?.work_order_status_id).toBe(3)
})

it('lets go of entries only when the user says so', async () => {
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
