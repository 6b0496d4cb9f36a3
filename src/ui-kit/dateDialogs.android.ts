import {DateTimePickerAndroid} from '@react-native-community/datetimepicker'

import type {OpenDateDialog} from './dateDialogs.types'

export const openDateDialog: OpenDateDialog = options =>
  new Promise((resolve, reject) =>
    DateTimePickerAndroid.open({
      ...options,
      onChange: ({type}, date) => resolve(type === 'set' ? date : undefined),
      onError: reject,
    }),
  )
