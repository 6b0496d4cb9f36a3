import {DateTimePickerAndroid} from '@react-native-community/datetimepicker'

import {dateDialogModule} from './dateDialog'

export const dateTimePicker = dateDialogModule(({onPick, onDismiss, ...options}) => {
  DateTimePickerAndroid.open({
    ...options,
    onValueChange: (_, date) => onPick(date),
    onDismiss,
    onError: onDismiss,
  })
  return () => void DateTimePickerAndroid.dismiss(options.mode)
})
