import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {createRef} from 'react'

import {dateTimePicker} from '@/platform/dateTimePicker'
import type {DateTimePickerProps} from '@/platform/dateTimePicker.types'

import {DatePickerInput, type DatePickerInputHandle} from './DatePickerInput'

// Evenings at the company. In other time zones, it is already the next day.
const monday = new Date('2027-01-04T22:00-06:00')
const friday = new Date('2027-01-08T22:00-06:00')
/** Friday as the device's own picker shows it. */
const shownFriday = new Date(2027, 0, 8, 22)

let picker: DateTimePickerProps | undefined
const onChange = jest.fn()

function open(opensDialog: boolean, disabled = false) {
  picker = undefined
  onChange.mockClear()
  Object.assign(dateTimePicker, {
    opensDialog,
    DateTimePicker(props: DateTimePickerProps) {
      picker = props
      return null
    },
  })
  const ref = createRef<DatePickerInputHandle>()
  render(<DatePickerInput ref={ref} label="Day" value={monday} onChange={onChange} disabled={disabled} />)
  act(() => ref.current!.focus())
}

it.each([
  ['returns the picked date at once', () => picker!.onPick(shownFriday), [[friday]]],
  ['returns nothing if the dialog is closed', () => picker!.onDismiss(), []],
])('%s on devices with a date dialog', (_, answer, changes) => {
  open(true)
  act(answer)
  expect(onChange.mock.calls).toEqual(changes)
})

it.each([
  ['Save', [[friday]]],
  ['Cancel', []],
])('after a date was picked in the sheet, "%s" returns %j', (button, changes) => {
  open(false)
  act(() => picker!.onPick(shownFriday))
  expect(onChange).not.toHaveBeenCalled()
  fireEvent.press(screen.getByText(button))
  expect(onChange.mock.calls).toEqual(changes)
})

it("shows the day in the company's time zone", () => {
  open(true)
  expect(screen.getByRole('button', {name: `Day, ${new Date(2027, 0, 4).toLocaleDateString()}`})).toBeTruthy()
})

it("can be cleared, but can't be cleared or opened while disabled", () => {
  const clear = () => fireEvent.press(screen.getByTestId('close', {includeHiddenElements: true}))
  open(true)
  clear()
  expect(onChange.mock.calls).toEqual([[undefined]])
  open(true, true)
  clear()
  expect([picker, onChange.mock.calls.length]).toEqual([undefined, 0])
})
