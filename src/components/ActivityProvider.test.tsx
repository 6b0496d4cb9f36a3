import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {Text} from 'react-native'

import {ActivityProvider, useActivityContext} from './ActivityProvider'

const Shown = () => <Text testID="shown">{useActivityContext().isScrolling ? 'active' : 'idle'}</Text>

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/** Touches the screen at these times (in ms). Returns when `isScrolling` changed, and to what. */
function changesAfterTouches(touches: number[]) {
  render(
    <ActivityProvider>
      <Shown />
    </ActivityProvider>,
  )
  const changes: [number, string][] = []
  let before = 'idle'
  for (let now = 0; now <= 20_000; now += 100) {
    if (touches.includes(now)) fireEvent(screen.getByTestId('shown'), 'startShouldSetResponderCapture')
    const text = screen.getByTestId('shown').props.children
    if (text !== before) changes.push([now, text])
    before = text
    act(() => jest.advanceTimersByTime(100))
  }
  return changes
}

it.each([
  [
    'one touch',
    [0],
    [
      [500, 'active'],
      [3500, 'idle'],
    ],
  ],
  [
    'touches with short pauses',
    [0, 2000, 4000, 6000],
    [
      [500, 'active'],
      [9500, 'idle'],
    ],
  ],
])('reports activity until 3.5 seconds after the last touch: %s', (_, touches, changes) => {
  expect(changesAfterTouches(touches)).toEqual(changes)
})
