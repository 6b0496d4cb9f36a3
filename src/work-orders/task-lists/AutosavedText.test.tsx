import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import {sendEntries} from '@/api/thunks/answerQueue'
import {dispatch, startFakeServer} from '@/api/thunks/fakeServer'
import {mockWorkOrderWithAsset} from '@/api-types/examples'
import {TASK_TYPE_ID} from '@/api-types/ids'
import type {TextTaskItem} from '@/api-types/workOrders'
import root from '@/store'

import {AutosavedText} from './AutosavedText'
import {TaskListsProvider} from './TaskListsContext'

const queryClient = new QueryClient({defaultOptions: {queries: {gcTime: Infinity}}})
const withText = (text: string | null) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={root.store}>
      <TaskListsProvider workOrder={mockWorkOrderWithAsset}>
        <AutosavedText
          task={{id: 7, task_type_id: TASK_TYPE_ID.TextInput, display_name: 'Damage', text} as TextTaskItem}
          field="text"
          label="Answer"
          height={200}
        />
      </TaskListsProvider>
    </Provider>
  </QueryClientProvider>
)

it('keeps a trailing space during typing, even if the server saved the text without it', async () => {
  startFakeServer({
    [`get /work-orders/${mockWorkOrderWithAsset.id}`]: [200, mockWorkOrderWithAsset],
    'patch /work-order-text-items/7': [200, {text: 'Dent'}],
  })
  const {rerender} = render(withText(null))
  const input = screen.getByLabelText('Answer: Damage')
  fireEvent.changeText(input, 'Dent ')
  await act(async () => dispatch(sendEntries()))
  rerender(withText('Dent'))
  await screen.findByText('Successfully Saved!')
  expect(input.props.value).toBe('Dent ')
  fireEvent(input, 'blur')
  expect(input.props.value).toBe('Dent')
})
