import {useState} from 'react'

import {dateTimePicker} from '@/platform/dateTimePicker'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {fromDeviceClock, toDeviceClock} from '@/utils/companyClock'

type Props = {
  /** Where it starts. Read once: mount the picker anew to start from another date. */
  chosenDate?: Date
  isVisible?: boolean
  mode?: 'date' | 'time' | 'datetime'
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
 * It shows the company's time, as all screens do.
 */
export function DatePicker({
  chosenDate = loadedAt,
  isVisible = false,
  mode = 'datetime',
  minimumDate,
  maximumDate,
  setDate,
  onCancel,
}: Props) {
  const [workingDate, setWorkingDate] = useState(chosenDate)
  const [step, setStep] = useState(mode)
  const {dark} = useAppTheme()
  if (!isVisible) return null

  // Some devices offer every time of the first and the last day.
  const keepWithinLimits = (date: Date) => {
    if (minimumDate && date < minimumDate) return minimumDate
    return maximumDate && date > maximumDate ? maximumDate : date
  }
  const pick = (shown: Date) => {
    const date = keepWithinLimits(fromDeviceClock(shown))
    setWorkingDate(date)
    if (dateTimePicker.opensDialog && step === 'datetime') setStep('time')
    else setDate(date)
  }

  return (
    <dateTimePicker.DateTimePicker
      mode={step}
      value={toDeviceClock(workingDate)}
      minimumDate={minimumDate && toDeviceClock(minimumDate)}
      maximumDate={maximumDate && toDeviceClock(maximumDate)}
      isDark={dark}
      onPick={pick}
      onDismiss={() => onCancel?.()}
    />
  )
}
