import {ApolloProvider} from '@apollo/client/react'
import {NavigationContainer} from '@react-navigation/native'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {createApolloClient} from '@/api/graphql/createApolloClient'
import {createStack} from '@/components/createStack'
import root from '@/store'
import {ThemeManager} from '@/ui-kit/theme/ThemeManager'

import type {InventoryScreensParamList} from './routes'
import {TransactionView} from './transaction/TransactionView'
import {TransactionAddProviderPart} from './TransactionAddProviderPart'

jest.mock('react-native-gesture-handler/ReanimatedSwipeable', () => 'Swipeable')

// Jest has no WebSocket and no navigator, but the client needs both.
Object.assign(globalThis, {WebSocket: class {}, navigator: {userAgent: ''}})

const gates = {__typename: 'Provider', id: 4, name: 'Gates'}
const belt = {
  __typename: 'Part',
  id: 7,
  partType: {__typename: 'PartType', id: 1, description: 'Drive Belt'},
  provider: gates,
  partNumber: 'K06',
}
const ANSWERS: Record<string, object> = {
  Providers: {providers: [{...gates, id: 5, name: 'donaldson'}, gates]},
  Store: {stores: [{__typename: 'Branch', id: 3, name: 'Tulsa', branchId: 1, parent: null}]},
  FullPartSearch: {fullPartSearch: {__typename: 'FullPartSearch', companyOwned: [], masterList: [belt]}},
  PartsOnWorkOrder: {completed: [], awaitingApproval: []},
  CreateProviderToWorkOrder: {providerToWorkOrder: null},
}

const Stack = createStack<InventoryScreensParamList>()

it('orders a part from a provider at the typed price, and keeps the form if it is not confirmed', async () => {
  const sent: {operationName: string; variables: object}[] = []
  globalThis.fetch = (async (_: string, {body}: {body: string}) => {
    sent.push(JSON.parse(body))
    return new Response(JSON.stringify({data: ANSWERS[sent.at(-1)!.operationName]}))
  }) as typeof fetch
  const {client} = createApolloClient(async () => 'token')
  render(
    <Provider store={root.store}>
      <ApolloProvider client={client}>
        <ThemeManager>
          <NavigationContainer>
            <Stack.Navigator>
              <Stack.Screen name="WorkOrderTransactionView" initialParams={{workOrderId: 9}}>
                {props => <TransactionView {...props} isDirectPurchase />}
              </Stack.Screen>
              <Stack.Screen
                name="WorkOrderTransactionAddProviderPart"
                component={TransactionAddProviderPart}
              />
            </Stack.Navigator>
          </NavigationContainer>
        </ThemeManager>
      </ApolloProvider>
    </Provider>,
  )
  const press = async (text: string | RegExp) => {
    fireEvent.press(await screen.findByText(text))
    await act(async () => {})
  }

  screen.getByText('No Provider Selected')
  await press('Select A Provider')
  await press('Gates')
  await press('Select Provider')
  await press('Select A Store')
  await press('Tulsa')
  await press('View Inventory')
  await press('Drive Belt')
  await press('Add Part to Order')
  await press('Submit')
  expect(sent.at(-1)!.operationName).toBe('FullPartSearch')

  fireEvent.changeText(screen.getByLabelText('Cost'), '0.001')
  fireEvent.changeText(screen.getByLabelText('Cost'), '0.01250')
  expect(screen.getByLabelText('Cost').props.value).toBe('12.50')
  await press('Submit')
  expect(sent.find(({operationName}) => operationName === 'CreateProviderToWorkOrder')).toMatchObject({
    variables: {
      providerId: 4,
      storeId: 3,
      workOrderId: 9,
      transactionItems: [{partId: 7, quantity: 1, costPerItem: 12.5}],
    },
  })
  // The answer contains no work order, so the request isn't confirmed.
  expect(root.store.getState().toast.message.text).toBe('The request was not confirmed. Please try again.')
  expect(screen.getByLabelText('Cost').props.value).toBe('12.50')
})
