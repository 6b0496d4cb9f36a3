import {useEffect, useEffectEvent} from 'react'

import type {DateTimePickerModule, DateTimePickerProps} from './dateTimePicker.types'

type DialogOptions = Omit<DateTimePickerProps, 'mode' | 'isDark'> & {mode: 'date' | 'time'}

/** Opens a dialog for the day or the time. Returns a function that closes it. */
export type OpenDateDialog = (options: DialogOptions) => () => void

export const dateDialogModule = (openDateDialog: OpenDateDialog): DateTimePickerModule => ({
  opensDialog: true,
  DateTimePicker: function DateDialog({mode, isDark, ...options}) {
    const asksFor = mode === 'time' ? 'time' : 'date'
    const pick = useEffectEvent((date: Date) => options.onPick(date))
    const dismiss = useEffectEvent(() => options.onDismiss())
    const open = useEffectEvent((onPick: typeof pick, onDismiss: typeof dismiss) =>
      openDateDialog({...options, mode: asksFor, onPick, onDismiss}),
    )
    // Open the dialog only when `asksFor` changes. If it opened for each new value or handler, a dialog that the user
    // has closed would come back.
    useEffect(
      () =>
        open(
          date => pick(date),
          () => dismiss(),
        ),
      [asksFor],
    )
    return null
  },
})
