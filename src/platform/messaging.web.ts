import {record} from './localPlatform'
import type {Messaging} from './messaging.types'

const tell =
  (operation: keyof Messaging) =>
  async (...args: unknown[]) =>
    record('messaging', operation, ...args)

export const messaging: Messaging = {
  logEvent: tell('logEvent'),
  setUserHash: tell('setUserHash'),
  registerIdentifiedUser: tell('registerIdentifiedUser'),
  updateUser: tell('updateUser'),
  displaySurvey: tell('displaySurvey'),
  displayMessageComposer: tell('displayMessageComposer'),
  logout: tell('logout'),
}
