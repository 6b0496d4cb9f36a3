import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import store, {resetAppState} from '@/store'
import {displayToast} from '@/store/toast'

import StoreToast from './Toast'

const {dispatch} = store.store

beforeEach(() => {
  jest.useFakeTimers()
  dispatch(resetAppState())
  render(
    <Provider store={store.store}>
      <StoreToast />
    </Provider>,
  )
})
afterEach(() => jest.useRealTimers())

const say = (...message: Parameters<typeof displayToast>) =>
  act(() => void dispatch(displayToast(...message)))

it('shows a message until it is tapped', () => {
  say('The photo was not saved.', 'error')
  act(() => jest.advanceTimersByTime(60_000))
  fireEvent.press(screen.getByText('The photo was not saved.'))
  act(() => jest.advanceTimersByTime(1000))
  expect(screen.queryByTestId('toast')).toBeNull()
  expect(store.store.getState().toast.isVisible).toBe(false)
})

it('shows no toast for an empty message', () => {
  say('')
  act(() => jest.advanceTimersByTime(1000))
  expect(store.store.getState().toast.isVisible).toBe(false)
})
