import type {Analytics} from './analytics.types'
import {record, recordLater} from './localPlatform'

export const analytics: Analytics = {
  start: projectId => record('analytics', 'start', projectId),
  track: (eventName, properties) => recordLater('analytics', 'track', eventName, properties),
  identify: identity => record('analytics', 'identify', identity),
  addUserProperties: properties => record('analytics', 'addUserProperties', properties),
  resetIdentity: () => record('analytics', 'resetIdentity'),
  withNavigationCapture: component => component,
}
