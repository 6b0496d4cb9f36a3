import {act, render} from '@testing-library/react-native'

import {openDateDialog} from './dateDialogs'
import {DatePicker} from './DatePicker'

jest.mock('./dateDialogs', () => ({openDateDialog: jest.fn()}))

const at = (hour: number, minute = 0) => new Date(2026, 5, 15, hour, minute)

it.each([
  ['above the maximum', at(18, 30), at(17)],
  ['below the minimum', at(8, 15), at(9)],
  ['within the range', at(12, 20), at(12, 20)],
])('limits a picked time to the allowed range: %s', async (_, picked, reported) => {
  jest.mocked(openDateDialog).mockResolvedValueOnce(at(0)).mockResolvedValueOnce(picked)
  const setDate = jest.fn()
  render(
    <DatePicker isVisible chosenDate={at(10)} minimumDate={at(9)} maximumDate={at(17)} setDate={setDate} />,
  )
  await act(async () => {})
  expect(setDate.mock.calls).toEqual([[reported]])
})
