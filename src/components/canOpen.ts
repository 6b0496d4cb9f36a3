/** What is asked of a navigator, whatever its routes and parameters are. */
export type Navigation = {
  navigate: (route: any, params?: any) => void
  getState: () => {routeNames: readonly string[]} | undefined
  getParent: () => Navigation | undefined
  isFocused: () => boolean
}

/** Whether this route can be reached from here. What leads nowhere must not look as if it could be pressed. */
export function canOpen(navigation: Navigation | undefined, route: string): boolean {
  if (!navigation) return false
  return navigation.getState()?.routeNames.includes(route) || canOpen(navigation.getParent(), route)
}
