import {record, recordLater} from './localPlatform'
import type {LogService} from './logService.types'

export const logService: LogService = {
  async initialize(config) {
    record('log', 'initialize', config)
  },
  error: (message, attributes) => record('log', 'error', message, attributes),
  addAction: (name, attributes) => recordLater('log', 'addAction', name, attributes),
  setUser: user => record('log', 'setUser', user),
  startTrackingViews: () => record('log', 'startTrackingViews'),
  stopTrackingViews: () => record('log', 'stopTrackingViews'),
  Provider: ({children}) => children,
}
