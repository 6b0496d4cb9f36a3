import {Alert} from 'react-native'

import type {Dialogs} from './dialogs.types'

let userInterfaceStyle: 'light' | 'dark' = 'light'
let cancelQuestion = () => {}

export const dialogs: Dialogs = {
  ask: (title, message, choices) =>
    new Promise(resolve => {
      cancelQuestion = () => resolve(choices.findIndex(({style}) => style === 'cancel'))
      Alert.alert(
        title,
        message,
        choices.map((choice, index) => ({...choice, onPress: () => resolve(index)})),
        {
          userInterfaceStyle, // for iPhones; Android's dialogs follow the system
          cancelable: true,
          onDismiss: cancelQuestion,
        },
      )
    }),
  // The system's own window stays. What is pressed there has no effect any more.
  withdraw: () => cancelQuestion(),
  setTheme(theme) {
    userInterfaceStyle = theme
  },
}
