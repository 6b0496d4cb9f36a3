import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {use} from 'react'

import {Toast} from './Toast'
import {TOAST_DURATION, TOAST_POSITION} from './toastOptions'
import {ToastContext, ToastProvider} from './ToastProvider'

type Toasts = React.ContextType<typeof ToastContext>

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

function renderToasts() {
  const toasts: {now: Toasts} = {now: undefined as never}
  function Caller() {
    toasts.now = use(ToastContext)
    return null
  }
  render(
    <ToastProvider>
      <Caller />
      <Toast />
    </ToastProvider>,
  )
  return toasts
}
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))

it('shows a new toast for its full time, and does not call onClose of the replaced toast', () => {
  const toasts = renderToasts()
  const onClose = jest.fn()
  act(() => toasts.now.show({message: 'first', onClose}))
  pass(1500)
  act(() => toasts.now.show({message: 'second'}))
  pass(TOAST_DURATION.SHORT - 1)
  expect(screen.queryByText('first')).toBeNull()
  screen.getByText('second')
  pass(1)
  expect(screen.queryByText('second')).toBeNull()
  expect(onClose).not.toHaveBeenCalled()
})

it('keeps a toast with a duration of 0 until it is tapped', () => {
  const toasts = renderToasts()
  const onClose = jest.fn()
  act(() => toasts.now.show({message: 'stay', duration: 0, onClose}))
  pass(60_000)
  fireEvent.press(screen.getByText('stay'))
  expect(screen.queryByText('stay')).toBeNull()
  expect(onClose).toHaveBeenCalledTimes(1)
})

it('hides a toast even if the hide function is older than the toast', () => {
  const toasts = renderToasts()
  const {showLoading, hide} = toasts.now
  const onClose = jest.fn()
  act(() => showLoading({onClose}))
  act(() => hide())
  expect(screen.queryByText('Loading...')).toBeNull()
  expect(onClose).toHaveBeenCalledTimes(1)
})

it('shows a success toast in the middle, even if another position is requested', () => {
  const toasts = renderToasts()
  act(() => toasts.now.showSuccess({position: TOAST_POSITION.TOP}))
  expect(toasts.now.toast).toMatchObject({message: 'Success', iconName: 'check-circle', position: 0})
})
