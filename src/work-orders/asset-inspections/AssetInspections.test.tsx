import {NavigationContainer} from '@react-navigation/native'
import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {startFakeServer} from '@/api/thunks/fakeServer'
import {mockWorkOrderWithAsset} from '@/api-types/examples'
import {createStack} from '@/components/createStack'
import root from '@/store'

import {AssetInspections} from './AssetInspections'

const Stack = createStack<{AssetInspections: {assetId: number}}>()

const inspection = (id: number, status: string, date_completed: string | null) => ({
  ...mockWorkOrderWithAsset,
  id,
  work_order_type_id: 2,
  status: {id, work_order_status_id: id, name: status},
  date_completed,
})

it('lists all inspections that are not open under "Complete", the newest first', async () => {
  startFakeServer({
    'get /work-orders': [
      200,
      [inspection(1, 'Open', null), inspection(2, 'Pending', null), inspection(3, 'Closed', '2025-03-07')],
    ],
  })
  render(
    <QueryClientProvider client={new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})}>
      <Provider store={root.store}>
        <NavigationContainer>
          <Stack.Navigator>
            <Stack.Screen name="AssetInspections" component={AssetInspections} initialParams={{assetId: 7}} />
          </Stack.Navigator>
        </NavigationContainer>
      </Provider>
    </QueryClientProvider>,
  )
  fireEvent.press(screen.getByRole('tab', {name: 'Complete'}))
  const titles = await screen.findAllByText(/^INSP-/)
  expect(titles.map(({props}) => props.children)).toEqual(['INSP-3', 'INSP-2'])
})
