import {Alert} from 'react-native'

import type {Dialogs} from './dialogs.types'

let userInterfaceStyle: 'light' | 'dark' = 'light'

export const dialogs: Dialogs = {
  ask: (title, message, choices) =>
    new Promise(resolve => {
      Alert.alert(
        title,
        message,
        choices.map((choice, index) => ({...choice, onPress: () => resolve(index)})),
        {
          userInterfaceStyle, // for iPhones; Android's dialogs follow the system
          cancelable: true,
          onDismiss: () => resolve(choices.findIndex(({style}) => style === 'cancel')),
        },
      )
    }),
  setTheme(theme) {
    userInterfaceStyle = theme
  },
}
