import type {Dialogs} from './dialogs.types'
import {closePageDialogs, openPageDialog} from './pageDialog'

export const dialogs: Dialogs = {
  ask(title, message, choices) {
    const content = document.createElement('p')
    content.textContent = message
    return openPageDialog({title, content, choices, role: 'alertdialog'}).answer
  },
  withdraw: async () => closePageDialogs(),
  setTheme(theme) {
    // The page dialogs and the scroll bars of the browser follow this setting.
    document.documentElement.style.colorScheme = theme
  },
}
