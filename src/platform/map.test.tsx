import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Platform, Text, View} from 'react-native'

import {MapMarker, MapSurface} from './map'

const YARD = {latitude: 36.18, longitude: -95.92}

const drawMarker = (count: number) => (
  <MapMarker coordinate={YARD} testID="marker">
    <Text>{count}</Text>
  </MapMarker>
)

it('keeps a press on a marker from the map', () => {
  const onPress = jest.fn()
  render(<MapSurface onPress={onPress} />)
  const press = (action: string) => fireEvent(screen.UNSAFE_getByType(View), 'press', {nativeEvent: {action}})
  press('marker-press')
  expect(onPress).not.toHaveBeenCalled()
  press('press')
  expect(onPress).toHaveBeenCalledTimes(1)
})

it('draws a marker anew for a moment after each change, and not while it stays the same', () => {
  jest.useFakeTimers()
  const isDrawnAnew = () => screen.getByTestId('marker').props.tracksViewChanges
  const wait = () => act(() => jest.advanceTimersByTime(1000))

  const {rerender} = render(drawMarker(2))
  expect(isDrawnAnew()).toBe(true)
  wait()
  expect(isDrawnAnew()).toBe(false)
  rerender(drawMarker(3))
  expect(isDrawnAnew()).toBe(true)
  wait()
  expect(isDrawnAnew()).toBe(false)
})

it('says that the map is missing, where an Android build has no key and Google would end the app', () => {
  jest.replaceProperty(Platform, 'OS', 'android')
  render(<MapSurface />)
  expect(screen.getByText('There is no map in this version of the app.')).toBeOnTheScreen()
})
