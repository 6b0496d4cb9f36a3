import {act, render} from '@testing-library/react-native'
import {DeviceEventEmitter, ScrollView, TextInput} from 'react-native'

import {FormScrollView} from './FormScrollView'

const element = (top: number, bottom: number, more = {}) =>
  ({getBoundingClientRect: () => ({top, bottom}), ...more}) as never

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

it.each([
  ['does not scroll to a visible field', 100, 280, undefined],
  ['scrolls to a field that is half covered', 300, 450, 200],
  ['scrolls to the top of a field that is too tall for the free space', 200, 700, 140],
  ['does not scroll if the field already fills the free space', 60, 500, undefined],
])('%s when the keyboard of an iPhone opens', (_, top, bottom, scrolledTo) => {
  const field = element(top, bottom)
  const area = element(100, 400, {scrollTop: 40, contains: (other: unknown) => other === field})
  jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(field)
  jest.spyOn(ScrollView.prototype, 'getNativeScrollRef').mockReturnValue(area)
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo').mockClear()

  render(<FormScrollView />)
  act(() => {
    DeviceEventEmitter.emit('keyboardDidShow', {})
    jest.runAllTimers()
  })
  expect(scrollTo.mock.lastCall?.[0]).toEqual(scrolledTo && {y: scrolledTo})
})
