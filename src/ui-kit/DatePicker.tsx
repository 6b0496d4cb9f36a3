import {useEffect} from 'react'

import {openDateDialog} from './dateDialogs'

type Props = {
  isVisible?: boolean
  mode?: 'date' | 'time' | 'datetime'
  chosenDate?: Date
  minimumDate?: Date
  maximumDate?: Date
  setDate: (date: Date) => void
  onCancel?: () => void
  onError?: (message: string) => void
}

const loadedAt = new Date()

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate())

/**
 * Opens Android's own date dialogs and draws nothing itself. It opens them at every render while `isVisible` is true,
 * so the caller must set `isVisible` to false in each of the three handlers. Screens use the `DatePicker` in
 * src/components instead, because it works on all devices.
 */
export function DatePicker({isVisible = false, ...props}: Props) {
  useEffect(() => {
    if (isVisible) void pickDate(props)
  })
  return null
}

async function pickDate({
  mode = 'datetime',
  chosenDate = loadedAt,
  minimumDate,
  maximumDate,
  setDate,
  onCancel,
  onError,
}: Omit<Props, 'isVisible'>) {
  try {
    let day = chosenDate
    if (mode === 'date' || mode === 'datetime') {
      const picked = await openDateDialog({
        mode: 'date',
        value: startOfDay(chosenDate),
        minimumDate: minimumDate && startOfDay(minimumDate),
        maximumDate: maximumDate && startOfDay(maximumDate),
      })
      if (!picked) return onCancel ? onCancel() : setDate(chosenDate)
      day = startOfDay(picked)
      if (mode === 'date') return setDate(day)
    }

    const time = await openDateDialog({mode: 'time', value: chosenDate})
    if (!time) return onCancel?.()
    const date = new Date(day)
    date.setHours(time.getHours(), time.getMinutes())
    if (minimumDate && date < minimumDate) return setDate(minimumDate)
    setDate(maximumDate && date > maximumDate ? maximumDate : date)
  } catch (error) {
    const {code, message} = error as {code?: string; message?: string}
    onError?.(`production - ${code} ${message}`)
  }
}
