import {DateTimePickerAndroid} from '@react-native-community/datetimepicker'

import type {OpenDateDialog} from './dateDialogs.types'

export const openDateDialog: OpenDateDialog = options =>
  new Promise((resolve, reject) =>
    DateTimePickerAndroid.open({
      ...options,
      onValueChange: (_event, date) => resolve(date),
      onDismiss: () => resolve(undefined),
      onError: reject,
    }),
  )
