import {useState} from 'react'

import {useAppTheme} from '@/app/theme/useAppTheme'
import {dateTimePicker} from '@/platform/dateTimePicker'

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
  const pick = (picked: Date) => {
    const date = keepWithinLimits(picked)
    setWorkingDate(date)
    if (dateTimePicker.opensDialog && step === 'datetime') setStep('time')
    else setDate(date)
  }

  return (
    <dateTimePicker.DateTimePicker
      mode={step}
      value={workingDate}
      minimumDate={minimumDate}
      maximumDate={maximumDate}
      isDark={dark}
      onPick={pick}
      onDismiss={() => onCancel?.()}
    />
  )
}
