import {act, render} from '@testing-library/react-native'
import {DeviceEventEmitter, ScrollView, TextInput} from 'react-native'

import {FormScrollView} from './FormScrollView'

const element = (top: number, bottom: number, more = {}) =>
  ({getBoundingClientRect: () => ({top, bottom}), ...more}) as never

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

it.each([
  ['in view', 100, 280, undefined],
  ['half covered', 300, 450, 200],
  ['higher than the room that is left', 200, 700, 140],
  ['that fills the room', 60, 500, undefined],
])('the keyboard of an iPhone opens for a field %s', (_, top, bottom, scrolledTo) => {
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
