import {act, fireEvent, render, screen} from '@testing-library/react-native'

import {Button} from './Button'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const press = (waitMs: number) => {
  fireEvent.press(screen.getByText('Save'))
  act(() => jest.advanceTimersByTime(waitMs))
}

it.each([
  ['one press', [500], 1],
  ['not earlier', [499], 0],
  ['several quick presses count as one', [200, 200, 500], 1],
  ['two presses with a pause between them count twice', [600, 600], 2],
])('reacts half a second after the last press: %s', (_, waits, calls) => {
  const onPress = jest.fn()
  render(<Button title="Save" onPress={onPress} />)
  waits.forEach(press)
  expect(onPress).toHaveBeenCalledTimes(calls)
})

it('calls the latest handler, even if the button disappears right after the press', () => {
  const before = jest.fn()
  const latest = jest.fn()
  const {rerender, unmount} = render(<Button title="Save" onPress={before} />)
  press(100)
  rerender(<Button title="Save" onPress={latest} />)
  unmount()
  act(() => jest.advanceTimersByTime(400))
  expect([before.mock.calls.length, latest.mock.calls.length]).toEqual([0, 1])
})
