import {QueryClient, QueryClientProvider} from '@tanstack/react-query'
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {createRef} from 'react'
import {Provider} from 'react-redux'

import {ApiError} from '@/api/request/ApiError'
import {dateTimePicker} from '@/platform/dateTimePicker'
import type {DateTimePickerProps} from '@/platform/dateTimePicker.types'
import root from '@/store'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'

import {DateSheet} from './DateSheet'

jest.mock('@/platform/logError', () => ({logError: jest.fn()}))

const monday = new Date('2027-01-04T10:00-06:00')
const friday = new Date('2027-01-08T10:00-06:00')
/** Friday at 10:00, as the device's own picker returns it. */
const shownFriday = new Date(2027, 0, 8, 10)

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

let picker: DateTimePickerProps | undefined
const save = jest.fn()

function open(opensDialog: boolean) {
  picker = undefined
  save.mockReset()
  Object.assign(dateTimePicker, {
    opensDialog,
    DateTimePicker(props: DateTimePickerProps) {
      picker = props
      return null
    },
  })
  const ref = createRef<ActionSheetHandle>()
  render(
    <Provider store={root.store}>
      <QueryClientProvider client={new QueryClient()}>
        <DateSheet
          title="Start"
          storedDate={monday.toISOString()}
          limit="not earlier"
          save={save}
          setRef={ref}
        />
      </QueryClientProvider>
    </Provider>,
  )
  act(() => ref.current!.setModalVisible())
}
const button = () => screen.getByRole('button', {name: 'Save Changes'})

it('saves the date from the picker in the sheet only after "Save Changes"', async () => {
  open(false)
  expect(button()).toBeDisabled()
  act(() => picker!.onPick(new Date(2027, 0, 8, 15)))
  act(() => picker!.onPick(shownFriday))
  expect(save).not.toHaveBeenCalled()
  fireEvent.press(button())
  await waitFor(() => expect(save.mock.calls).toEqual([[friday]]))
})

it('saves the date from a dialog at once, and keeps it for a retry if it is refused', async () => {
  open(true)
  expect(screen.queryByText('Start')).toBeNull()
  save.mockRejectedValueOnce(new ApiError('', 409, 'The crew is taken.'))
  act(() => picker!.onPick(shownFriday)) // the day
  await act(async () => picker!.onPick(shownFriday)) // its time
  await screen.findByText('The crew is taken.')
  screen.getByText('Jan 8, 2027, 10:00 AM')
  fireEvent.press(button())
  await waitFor(() => expect(save.mock.calls).toEqual([[friday], [friday]]))
})
