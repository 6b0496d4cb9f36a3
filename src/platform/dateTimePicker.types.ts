import type {ComponentType} from 'react'

export type DateTimePickerProps = {
  mode: 'date' | 'time' | 'datetime'
  value: Date
  minimumDate?: Date
  maximumDate?: Date
  /** What lies around it is dark. */
  isDark: boolean
  onPick: (date: Date) => void
  /** Its dialog was closed without a date. */
  onDismiss: () => void
}

export type DateTimePickerModule = {
  /**
   * true: it opens a dialog as soon as it is drawn, and again when its mode changes. A dialog asks for the day or the
   * time, never for both, and yields one date.
   * false: it stands on the screen where it is drawn, offers day and time together, and yields every change.
   */
  opensDialog: boolean
  DateTimePicker: ComponentType<DateTimePickerProps>
}
