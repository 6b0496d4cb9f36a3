import {useState} from 'react'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {type Clock, fromDeviceClock, toDeviceClock} from '@/utils/companyClock'

type Props = {
  /** The date that the picker shows first. It is read only once: to start from another date, mount the picker again. */
  chosenDate?: Date
  isVisible?: boolean
  mode?: 'date' | 'time' | 'datetime'
  clock?: Clock
  minimumDate?: Date
  maximumDate?: Date
  setDate: (date: Date) => void
  /** The user has closed the picker without a date. The caller must hide it: otherwise it can't open again. */
  onCancel?: () => void
}

const loadedAt = new Date()

/**
 * The device's own picker for a day, a time or both. If the device opens dialogs, "datetime" asks for the day and then
 * for the time, and `setDate` is called once. If the picker is a part of the screen, `setDate` is called for each
 * change. It shows the company's time, as most screens do.
 */
export function DatePicker({
  chosenDate = loadedAt,
  isVisible = false,
  mode = 'datetime',
  clock = 'company',
  minimumDate,
  maximumDate,
  setDate,
  onCancel,
}: Props) {
  const [workingDate, setWorkingDate] = useState(chosenDate)
  const [step, setStep] = useState(mode)
  const {dark} = useAppTheme()
  if (!isVisible) return null

  const isOfPhone = clock === 'phone'
  const toShown = (date: Date) => (isOfPhone ? date : toDeviceClock(date))

  // On the first and the last day, some devices also offer times outside the limits.
  const keepWithinLimits = (date: Date) => {
    if (minimumDate && date < minimumDate) return minimumDate
    return maximumDate && date > maximumDate ? maximumDate : date
  }
  const pick = (shown: Date) => {
    const date = keepWithinLimits(isOfPhone ? shown : fromDeviceClock(shown))
    setWorkingDate(date)
    if (dateTimePicker.opensDialog && step === 'datetime') setStep('time')
    else setDate(date)
  }

  return (
    <dateTimePicker.DateTimePicker
      mode={step}
      value={toShown(workingDate)}
      minimumDate={minimumDate && toShown(minimumDate)}
      maximumDate={maximumDate && toShown(maximumDate)}
      isDark={dark}
      onPick={pick}
      onDismiss={() => onCancel?.()}
    />
  )
}
