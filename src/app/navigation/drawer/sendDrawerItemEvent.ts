import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'

/** Reports the press of a drawer item. A route's key is its name, "-" and an id. Some routes have no event. */
export function sendDrawerItemEvent(routeKey = '') {
  const senders: Record<string, (() => void) | undefined> = AnalyticsEventCatalog.events.appMenu
  const [name] = routeKey.split('-')
  if (Object.hasOwn(senders, name)) senders[name]?.()
}
