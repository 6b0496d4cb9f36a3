/** The part of a navigator that the components need. It fits navigators with any routes and parameters. */
export type Navigation = {
  navigate: (route: any, params?: any) => void
  getState: () => {routeNames: readonly string[]} | undefined
  getParent: () => Navigation | undefined
  isFocused: () => boolean
}

/** Whether this route can be opened from here. If not, don't show it as something that can be pressed. */
export function canOpen(navigation: Navigation | undefined, route: string): boolean {
  if (!navigation) return false
  return navigation.getState()?.routeNames.includes(route) || canOpen(navigation.getParent(), route)
}
