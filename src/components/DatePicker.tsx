import {useState} from 'react'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {type Clock, fromDeviceClock, toDeviceClock} from '@/utils/companyClock'

type Props = {
  /** Where it starts. Read once: mount the picker anew to start from another date. */
  chosenDate?: Date
  isVisible?: boolean
  mode?: 'date' | 'time' | 'datetime'
  clock?: Clock
  minimumDate?: Date
  maximumDate?: Date
  setDate: (date: Date) => void
  /** The picker was closed without a date. The caller hides it, or it won't open again. */
  onCancel?: () => void
}

const loadedAt = new Date()

/**
 * The device's own picker for a day, a time or both. Where it opens dialogs, "datetime" asks for the day first and
 * then for the time, and the caller hears of one date. Where it stands on the screen, the caller hears of each change.
 * It shows the company's time, as most screens do.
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

  // Some devices offer every time of the first and the last day.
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
