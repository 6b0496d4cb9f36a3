import type {LogService} from './logService.types'

export const logService: LogService = {
  async initialize() {},
  error() {},
  addAction() {},
  setUser() {},
  startTrackingViews() {},
  stopTrackingViews() {},
  Provider: ({children}) => children,
}
