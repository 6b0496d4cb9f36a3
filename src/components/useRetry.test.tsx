import {NavigationContext} from '@react-navigation/native'
import {act, renderHook} from '@testing-library/react-native'
import type {PropsWithChildren} from 'react'
import {Provider} from 'react-redux'

import {createAppStore} from '@/store/createAppStore'
import {displayToast} from '@/store/toast'

import {useBannerOfFailure} from './useRetry'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

it.each([
  ['of this list', 0, [], false],
  ['of an older error', 60_000, [], true],
  ['of a newer error', 0, [displayToast('The photo was not saved.', 'error')], true],
])('hides only its own error banner on leaving a failed list: banner %s', (_, ageMs, since, isVisible) => {
  const {store} = createAppStore()
  const listeners: Record<string, () => void> = {}
  let isFocused = true
  const navigation = {
    isFocused: () => isFocused,
    addListener(event: string, listener: () => void) {
      listeners[event] = listener
      return () => {}
    },
  }
  const wrapper = ({children}: PropsWithChildren) => (
    <Provider store={store}>
      <NavigationContext value={navigation as never}>{children}</NavigationContext>
    </Provider>
  )
  store.dispatch(displayToast('The server encountered an error.', 'error'))
  jest.advanceTimersByTime(ageMs)
  renderHook(useBannerOfFailure, {wrapper})
  since.forEach(store.dispatch)
  act(() => {
    isFocused = false
    listeners.blur()
  })
  expect(store.getState().toast.isVisible).toBe(isVisible)
})
