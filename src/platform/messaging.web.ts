import {hasLocalPlatform, record} from './localPlatform'
import type {Messaging} from './messaging.types'
import {openPageDialog} from './pageDialog'

const tell =
  (operation: keyof Messaging) =>
  async (...args: unknown[]) =>
    record('messaging', operation, ...args)

/** Makes a function that opens a dialog with a text field. On phones, the service opens its own windows instead. */
const openWindow =
  (operation: keyof Messaging, title: string) =>
  async (...args: unknown[]) => {
    if (!hasLocalPlatform) throw new Error('There is no messaging service')
    record('messaging', operation, ...args)
    const content = document.createElement('textarea')
    content.setAttribute('aria-label', 'Your message')
    const choices = [{text: 'Cancel', style: 'cancel' as const}, {text: 'Send'}]
    void openPageDialog({title, content, choices}).answer.then(choice => {
      if (choice === 1) record('messaging', 'send', content.value)
    })
  }

export const messaging: Messaging = {
  logEvent: tell('logEvent'),
  setUserHash: tell('setUserHash'),
  registerIdentifiedUser: tell('registerIdentifiedUser'),
  updateUser: tell('updateUser'),
  displaySurvey: openWindow('displaySurvey', 'What could be better?'),
  displayMessageComposer: openWindow('displayMessageComposer', 'Customer Support'),
  logout: tell('logout'),
}
