import {act, render, screen} from '@testing-library/react-native'
import {Provider} from 'react-redux'

import root, {resetAppState} from '@/store'
import {loadingSetIsVisible, toggleIsFetchingByKey} from '@/store/loading'

import ConnectedLoadingIndicator from './ConnectedLoadingIndicator'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const setIsBusy = (isBusy: boolean) => act(() => void root.store.dispatch(loadingSetIsVisible(isBusy)))
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds))

it('blocks taps at once while saving, but shows "Loading" only if it takes long', () => {
  root.store.dispatch(resetAppState())
  render(
    <Provider store={root.store}>
      <ConnectedLoadingIndicator />
    </Provider>,
  )
  const look = () => ({
    isCovered: screen.toJSON() !== null,
    isDark: screen.queryByLabelText('Loading') !== null,
  })

  setIsBusy(true)
  wait(250)
  expect(look()).toEqual({isCovered: true, isDark: false})
  setIsBusy(false)
  expect(look()).toEqual({isCovered: false, isDark: false})

  setIsBusy(true)
  wait(250)
  expect(look()).toEqual({isCovered: true, isDark: false})
  wait(100)
  expect(look()).toEqual({isCovered: true, isDark: true})
  setIsBusy(false)

  // While a list loads, the user can already go on to another screen.
  act(() => void root.store.dispatch(toggleIsFetchingByKey({key: 'fetchTags', isFetching: true})))
  wait(700)
  expect(look()).toEqual({isCovered: false, isDark: false})
  wait(400)
  expect(look()).toEqual({isCovered: true, isDark: true})
})

it('offers "Continue without waiting" after ten seconds, even if something else is saved meanwhile', () => {
  root.store.dispatch(resetAppState())
  render(
    <Provider store={root.store}>
      <ConnectedLoadingIndicator />
    </Provider>,
  )
  act(() => void root.store.dispatch(toggleIsFetchingByKey({key: 'fetchTags', isFetching: true})))
  wait(900)
  setIsBusy(true)
  wait(8000)
  setIsBusy(false)
  wait(1100)
  screen.getByText('Continue without waiting')
})
