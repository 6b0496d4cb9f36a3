import {Alert} from 'react-native'

import type {Dialogs} from './dialogs.types'

export const dialogs: Dialogs = {
  ask: (title, message, choices) =>
    new Promise(resolve => {
      Alert.alert(
        title,
        message,
        choices.map((choice, index) => ({...choice, onPress: () => resolve(index)})),
        {cancelable: true, onDismiss: () => resolve(choices.findIndex(({style}) => style === 'cancel'))},
      )
    }),
}
