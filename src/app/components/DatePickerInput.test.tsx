import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {createRef} from 'react'

import {dateTimePicker} from '@/platform/dateTimePicker'
import type {DateTimePickerProps} from '@/platform/dateTimePicker.types'

import {DatePickerInput, type DatePickerInputHandle} from './DatePickerInput'

jest.mock('@gorhom/bottom-sheet', () => ({
  ...jest.requireActual('@gorhom/bottom-sheet/mock'),
  BottomSheetView: ({children}: {children: React.ReactNode}) => children,
}))

const monday = new Date(2027, 0, 4)
const friday = new Date(2027, 0, 8)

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
  ['takes a pick at once', () => picker!.onPick(friday), [[friday]]],
  ['takes nothing when the dialog is closed', () => picker!.onDismiss(), []],
])('%s where the device opens dialogs', (_, answer, changes) => {
  open(true)
  act(answer)
  expect(onChange.mock.calls).toEqual(changes)
})

it.each([
  ['Save', [[friday]]],
  ['Cancel', []],
])('after a pick in the sheet, "%s" hands over %j', (button, changes) => {
  open(false)
  act(() => picker!.onPick(friday))
  expect(onChange).not.toHaveBeenCalled()
  fireEvent.press(screen.getByText(button))
  expect(onChange.mock.calls).toEqual(changes)
})

it('can be cleared, but neither cleared nor opened while it is disabled', () => {
  const clear = () => fireEvent.press(screen.getByTestId('close', {includeHiddenElements: true}))
  open(true)
  clear()
  expect(onChange.mock.calls).toEqual([[undefined]])
  open(true, true)
  clear()
  expect([picker, onChange.mock.calls.length]).toEqual([undefined, 0])
})
