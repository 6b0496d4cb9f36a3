import NativePicker from '@react-native-community/datetimepicker'

import type {DateTimePickerModule} from './dateTimePicker.types'

/** The date picker of iPhones. The one of Android is in dateTimePicker.android.ts. */
export const dateTimePicker: DateTimePickerModule = {
  opensDialog: false,
  DateTimePicker: ({isDark, onPick, onDismiss: _, ...props}) => (
    <NativePicker
      {...props}
      themeVariant={isDark ? 'dark' : 'light'}
      onValueChange={(_, date) => onPick(date)}
    />
  ),
}
