import type {ComponentType} from 'react'

export type DateTimePickerProps = {
  mode: 'date' | 'time' | 'datetime'
  value: Date
  minimumDate?: Date
  maximumDate?: Date
  /** Whether the screen around the picker is dark. */
  isDark: boolean
  onPick: (date: Date) => void
  /** Called when the user closes the dialog without choosing a date. */
  onDismiss: () => void
}

export type DateTimePickerModule = {
  /**
   * true: the picker opens a dialog when it is rendered, and again when its mode changes. The dialog asks for the day
   * or the time, never for both, and calls `onPick` once.
   * false: the picker is part of the screen. It offers day and time together and calls `onPick` after every change.
   */
  opensDialog: boolean
  DateTimePicker: ComponentType<DateTimePickerProps>
}
