import {useState} from 'react'
import {Keyboard} from 'react-native'

import {DatePicker} from '@/components/DatePicker'
import {DetailLineItem} from '@/components/DetailLineItem'
import {dateTimePicker} from '@/platform/dateTimePicker'
import {useSurface} from '@/ui-kit/surface'
import type {Clock} from '@/utils/companyClock'
import {formatTime} from '@/utils/dates'
import {formatDate} from '@/utils/LocaleSettings'

import {formatTime as formatPhoneTime} from '../dates'

type Props = {
  label: string
  mode: 'date' | 'time'
  value: Date
  text: string
  maximumDate?: Date
  clock?: Clock
  onChange: (date: Date) => void
}

/** A line with a day or a time. The user changes it with the device's own picker. */
function DateInput({label, mode, value, text, maximumDate, clock, onChange}: Props) {
  const {cvGray700} = useSurface()
  const [isOpen, setIsOpen] = useState(false)
  const line = {
    label,
    leftIcon: {name: mode === 'date' ? 'calendar' : 'clock', type: 'light', size: 20, color: cvGray700},
  } as const

  const picker = (
    <DatePicker
      isVisible
      mode={mode}
      clock={clock}
      chosenDate={value}
      maximumDate={maximumDate}
      setDate={date => {
        setIsOpen(false)
        onChange(date)
      }}
      onCancel={() => setIsOpen(false)}
    />
  )
  // On iPhones, the picker itself shows the value.
  if (!dateTimePicker.opensDialog) return <DetailLineItem {...line} rightIcon={picker} forceShow />

  const open = () => {
    Keyboard.dismiss()
    setIsOpen(true)
  }
  return (
    <>
      <DetailLineItem {...line} value={text} onPress={open} />
      {isOpen && picker}
    </>
  )
}

const SHORT_DAY = {month: '2-digit', day: '2-digit', year: '2-digit'} as const

type DayInputProps = {
  label: string
  day: Date
  /** How the day is written, if not as "12/17/26". */
  format?: (day: Date) => string
  maximumDate?: Date
  onChange: (day: Date) => void
}

export const DayInput = ({
  day,
  format = date => formatDate(date, SHORT_DAY, 'en-US'),
  ...props
}: DayInputProps) => <DateInput mode="date" value={day} text={format(day)} {...props} />

type TimeInputProps = {label: string; time: Date; clock: Clock; onChange: (time: Date) => void}

export function TimeInput({time, ...props}: TimeInputProps) {
  const format = props.clock === 'phone' ? formatPhoneTime : formatTime
  return <DateInput mode="time" value={time} text={format(time) ?? ''} {...props} />
}
