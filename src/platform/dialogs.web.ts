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
    // The page dialogs take it from here, and so do the browser's scroll bars.
    document.documentElement.style.colorScheme = theme
  },
}
