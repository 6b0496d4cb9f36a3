import {Alert} from 'react-native'

import type {Dialogs} from './dialogs.types'

let userInterfaceStyle: 'light' | 'dark' = 'light'

const NO_QUESTION = {cancel() {}, closed: Promise.resolve(-1)}
let question = NO_QUESTION

export const dialogs: Dialogs = {
  ask(title, message, choices) {
    const cancelled = choices.findIndex(({style}) => style === 'cancel')
    const closed = new Promise<number>(resolve => {
      Alert.alert(
        title,
        message,
        choices.map((choice, index) => ({...choice, onPress: () => resolve(index)})),
        {
          userInterfaceStyle, // for iPhones; Android's dialogs follow the system
          onDismiss: () => resolve(cancelled),
        },
      )
    })
    const withdrawn = new Promise<number>(resolve => {
      question = {cancel: () => resolve(cancelled), closed}
    })
    return Promise.race([closed, withdrawn])
  },
  async withdraw() {
    const {cancel, closed} = question
    question = NO_QUESTION
    cancel()
    // Only the user can close the system's dialog. A press in it has no effect any more.
    await closed
  },
  setTheme(theme) {
    userInterfaceStyle = theme
  },
}
