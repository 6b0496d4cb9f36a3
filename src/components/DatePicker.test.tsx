import {act, render} from '@testing-library/react-native'

import {dateDialogModule, type OpenDateDialog} from '@/platform/dateDialog'
import {dateTimePicker} from '@/platform/dateTimePicker'
import type {DateTimePickerProps} from '@/platform/dateTimePicker.types'
import {LocaleSettings} from '@/utils/LocaleSettings'

import {DatePicker} from './DatePicker'

// The company's time zone differs from the zone in which the tests run.
beforeAll(() => LocaleSettings.set({timezone: 'Pacific/Auckland'}))
const monday = new Date('2027-01-04T08:30+13:00')
const friday = new Date('2027-01-08T08:30+13:00')
const fridayAfternoon = new Date('2027-01-08T15:45+13:00')

/** `monday`, `friday` and `fridayAfternoon` as the device's own picker shows them. */
const shown = {
  monday: new Date(2027, 0, 4, 8, 30),
  friday: new Date(2027, 0, 8, 8, 30),
  fridayAfternoon: new Date(2027, 0, 8, 15, 45),
}

const setDate = jest.fn()
const onCancel = jest.fn()
beforeEach(() => {
  setDate.mockClear()
  onCancel.mockClear()
})

describe('on devices with a date dialog', () => {
  const dialogs: Parameters<OpenDateDialog>[0][] = []
  beforeEach(() => {
    dialogs.length = 0
    Object.assign(
      dateTimePicker,
      dateDialogModule(options => {
        dialogs.push(options)
        return () => {}
      }),
    )
  })
  const answer = (date: Date) => act(() => dialogs.at(-1)!.onPick(date))

  it('asks for the day, then for the time, and returns one date', async () => {
    render(<DatePicker isVisible chosenDate={monday} maximumDate={fridayAfternoon} setDate={setDate} />)
    await answer(shown.friday)
    expect(setDate).not.toHaveBeenCalled()
    await answer(shown.fridayAfternoon)
    expect(setDate.mock.calls).toEqual([[fridayAfternoon]])
    expect(dialogs).toEqual([
      expect.objectContaining({mode: 'date', value: shown.monday, maximumDate: shown.fridayAfternoon}),
      expect.objectContaining({mode: 'time', value: shown.friday, maximumDate: shown.fridayAfternoon}),
    ])
  })

  it('returns the latest allowed time if a later one is picked', async () => {
    render(<DatePicker isVisible mode="time" maximumDate={friday} setDate={setDate} />)
    await answer(shown.fridayAfternoon)
    expect(setDate).toHaveBeenCalledWith(friday)
  })

  it('does not open again after the user has closed it', async () => {
    const picker = () => <DatePicker isVisible mode="date" setDate={setDate} onCancel={() => onCancel()} />
    const {rerender} = render(picker())
    await act(() => dialogs[0].onDismiss())
    rerender(picker())
    expect([onCancel.mock.calls.length, setDate.mock.calls.length, dialogs.length]).toEqual([1, 0, 1])
  })
})

it('returns each change of a picker that is part of the screen', async () => {
  let picker!: DateTimePickerProps
  Object.assign(dateTimePicker, {
    opensDialog: false,
    DateTimePicker(props: DateTimePickerProps) {
      picker = props
      return null
    },
  })
  render(<DatePicker isVisible chosenDate={monday} setDate={setDate} />)
  await act(() => picker.onPick(shown.friday))
  expect(picker).toMatchObject({mode: 'datetime', value: shown.friday})
  await act(() => picker.onPick(shown.fridayAfternoon))
  expect(setDate.mock.calls).toEqual([[friday], [fridayAfternoon]])
})
