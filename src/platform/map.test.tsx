import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Platform, Text, View} from 'react-native'

import {MapMarker, MapPolygon, MapSurface} from './map'

const YARD = {latitude: 36.18, longitude: -95.92}

const drawMarker = (count: number) => (
  <MapMarker coordinate={YARD} testID="marker">
    <Text>{count}</Text>
  </MapMarker>
)

it('does not report a press on a marker as a press on the map', () => {
  const onPress = jest.fn()
  render(<MapSurface onPress={onPress} />)
  const press = (action: string) => fireEvent(screen.UNSAFE_getByType(View), 'press', {nativeEvent: {action}})
  press('marker-press')
  expect(onPress).not.toHaveBeenCalled()
  press('press')
  expect(onPress).toHaveBeenCalledTimes(1)
})

it('redraws a marker only for a moment after each change', () => {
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

it('keeps a fill colour on a shape that has lost its own, because Android needs one', () => {
  const drawShape = (fillColor?: string) => (
    <MapPolygon coordinates={[YARD]} fillColor={fillColor} testID="shape" />
  )
  const {rerender} = render(drawShape('red'))
  rerender(drawShape())
  expect(screen.getByTestId('shape').props.fillColor).toBe('transparent')
})

it('shows a message instead of the map in an Android build without a map key', () => {
  jest.replaceProperty(Platform, 'OS', 'android')
  render(<MapSurface />)
  expect(screen.getByText('There is no map in this version of the app.')).toBeOnTheScreen()
})
