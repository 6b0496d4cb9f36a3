import NativePicker from '@react-native-community/datetimepicker'

import type {DateTimePickerModule} from './dateTimePicker.types'

/** An iPhone's; Android has a file of its own. */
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
